import { PRODUCT_ORIGIN } from '~/app/base/settings';
import type { AttachmentRecord, ChatAttachment } from '~/chat/engine/conversation/ChatAttachment';

type Fields = Record<string, unknown>;

const isRecord = (value: unknown): value is Fields =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

const textOf = (value: unknown): string => (typeof value === 'string' ? value : '');

function parseAddress(link: string): URL | undefined {
  try {
    const url = new URL(link);
    return /^https?:$/.test(url.protocol) && !url.username && !url.password ? url : undefined;
  } catch {
    return undefined;
  }
}

const STREAM_PATH = '/ZoltBrevantWeb/node/getFileStream/';

/** The user's own file, as the file service of this product streams it. */
function isOwnFileStream(url: URL, fileId: string): boolean {
  const ids = url.searchParams.getAll('fileId');
  const isOurs = [PRODUCT_ORIGIN, window.location.origin].includes(url.origin);
  if (!isOurs || url.hash || ids.length !== 1 || ids[0] !== fileId) return false;
  if (!url.pathname.startsWith(STREAM_PATH)) return false;
  try {
    return /^[^/\\\p{Cc}]+$/u.test(decodeURIComponent(url.pathname.slice(STREAM_PATH.length)));
  } catch {
    return false;
  }
}

const isLibraryFile = (url: URL, fileId: string, name: string): boolean =>
  url.protocol === 'https:' &&
  !url.search &&
  !url.hash &&
  url.pathname === `/trellin/files/${encodeURIComponent(fileId)}/${encodeURIComponent(name)}`;

function readFile(entry: unknown): ChatAttachment | undefined {
  if (!isRecord(entry)) return undefined;
  const name = textOf(entry.name) || textOf(entry.fileName);
  const fileId = textOf(entry.fileId);
  const link = textOf(entry.url) || textOf(entry.fileLink);
  const url = parseAddress(link);
  if (!name || !fileId || !url) return undefined;
  const extension = name.includes('.') ? name.slice(name.lastIndexOf('.') + 1).toLowerCase() : '';
  const file: AttachmentRecord & { displayName: string } = {
    ...entry,
    name,
    fileName: name,
    displayName: name,
    fileId,
    messageTransport: 'zolt-files',
    type: textOf(entry.type) || 'application/octet-stream',
    size: Number(entry.size ?? 0),
    fileExt: extension.toUpperCase(),
    fileExtension: extension && `.${extension}`,
    fileLink: link,
    url: link,
    ...(isOwnFileStream(url, fileId) && { docType: '0' }),
    ...(isLibraryFile(url, fileId, name) && {
      attachmentSource: 'cloud-library',
      sourceCategory: 'chat-library',
    }),
  };
  return { file, loading: false, error: false, fulfilled: true, onlyImage: false };
}

/** What a question of the history was sent with; files that stand only in the agent's own list become attachments. */
export function normalizeHistoryFiles(data: unknown): Fields {
  if (!isRecord(data)) return {};
  const hasFiles = data.file || (Array.isArray(data.files) && data.files.length > 0);
  const listed = isRecord(data.additionalKwargs) ? data.additionalKwargs.zolt_files : undefined;
  if (hasFiles || !Array.isArray(listed)) return data;
  const files = listed.map(readFile).filter((file) => file !== undefined);
  return files.length > 0 ? { ...data, files, file: (files[0] as { file: unknown }).file } : data;
}
