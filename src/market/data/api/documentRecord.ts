import { type Fields, isRecord, recordOf, textOf } from '~/app/base/records/read';
import type { DocumentType } from './getDocumentDetail';

/** A news item, an announcement or a report, whatever its service calls its members. */
export interface DocumentRecord {
  title: string;
  date: string;
  content: string;
  originalLink: string;
  /** An address. */
  attachments: string;
  /** Kind and source. */
  tags: string[];
  metadata: Record<string, unknown>;
}

/** Lists of market data hold cells. */
const recordText = (value: unknown): string =>
  isRecord(value) ? textOf(value.originalValue ?? value.value) : textOf(value);

const firstText = (record: Fields, ...names: string[]) =>
  names.map((name) => recordText(record[name])).find(Boolean) ?? '';

/** Either JSON or the plain name of the source. */
function readMetadata(siteName: string): Record<string, unknown> {
  if (!siteName) return {};
  try {
    return { ...recordOf(JSON.parse(siteName)) };
  } catch {
    return { 来源: siteName };
  }
}

/** Null when there is nothing to read. */
export function normalizeDocumentRecord(reply: unknown): DocumentRecord | null {
  const { data } = recordOf(reply);
  if (!isRecord(data)) return null;
  const title = firstText(data, '文档标题', 'title', 'documentTitle');
  const type = firstText(data, '文档类型', 'documentType', 'type');
  const date = firstText(data, '发布日期', 'date', 'publishDate', 'publishTime');
  const source = firstText(data, '来源', 'source', 'sitename', 'broker');
  const content = firstText(data, '文档内容', 'content', 'documentContent', 'abstract');
  const originalLink = firstText(data, 'originalLink', 'originalUrl');
  const attachments = originalLink || firstText(data, 'attachment', 'attachments');
  if (![title, date, content, attachments, type, source].some(Boolean)) return null;
  return {
    title,
    date,
    content,
    originalLink,
    attachments,
    tags: [type, source].filter(Boolean),
    metadata: readMetadata(firstText(data, 'siteName')),
  };
}

const ID_NAMES =
  'id ID documentId DOCUMENTID docId DOCID newsid NEWSID newsId reportId REPORTID ReportID QELMID infoId InfoId guid GUID eventid EVENTID'.split(
    ' ',
  );
const ID_PARAMETERS = ['id', 'docid', 'docId', 'newsid', 'reportId', 'qelmid'];

function idInLink(link: string): string {
  try {
    const url = link.startsWith('http')
      ? new URL(link)
      : new URL(link.replace(/^\/+/, ''), 'https://page.invalid/');
    return ID_PARAMETERS.map((name) => url.searchParams.get(name)?.trim()).find(Boolean) ?? '';
  } catch {
    return '';
  }
}

/** The id under which a listed document is asked for; "" without one. */
export const documentIdOf = (record: Fields): string =>
  firstText(record, ...ID_NAMES) ||
  (['innerurl', 'INNERURL', 'url', 'URL'].map((name) => idInLink(recordText(record[name]))).find(Boolean) ??
    '');

export function documentTypeOf(listKind: string, record: Fields): DocumentType {
  if (listKind === 'report') return 'qelm';
  if (listKind === 'na' || listKind === 'announcement') return 'na';
  const type = firstText(record, 'type', 'TYPE', 'docType', 'DOCTYPE', 'documentType', 'DOCUMENTTYPE');
  if (['research', 'qelm', '3'].includes(type.toLowerCase())) return 'qelm';
  return ['announcement', 'na', '2'].includes(type.toLowerCase()) ? 'na' : 'news';
}
