import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { useLocation, useParams } from 'react-router';
import { normalizeDocumentRecord } from '~/market/data/api/documentRecord';
import { getAiInsightDetail } from '~/market/data/api/getAiInsightDetail';
import { getDocumentDetail } from '~/market/data/api/getDocumentDetail';
import { LazyRemotePdf } from '~/files/viewers/LazyRemotePdf';
import { lazyComponent } from '~/ui/lazyComponent';
import { LazyPart } from '~/ui/load/LazyPart';
import { LoadState } from '~/ui/load/LoadState';
import { Placeholder } from '~/ui/load/Placeholder';
import { useLoad } from '~/ui/load/useLoad';
import { DocumentPage } from './DocumentPage';
import { outdentBody } from './outdentBody';
import { parseAiInsightDetail } from './parseAiInsightDetail';
import { type ReadingEntry, readReadingEntry } from './readingHandoff';

const MarkdownContent = lazyComponent(() =>
  import('~/chat/render/text/MarkdownContent').then((m) => m.MarkdownContent),
);

const TITLES: Partial<Record<string, string>> = {
  insight: 'assetsStockAiInsight',
  announcement: 'assetsStockDetailMustReadBulletinTitle',
  event: 'assetsStockDetailBigEventTitle',
  report: 'assetsStockDetailReportTitle',
};

interface ReadDocument {
  title: string;
  date: string;
  body: string;
  attachments: string;
}

const missing = () => new Error('DOCUMENT_MISSING');

async function loadInsight(zoltCode: string, detailId: string): Promise<ReadDocument> {
  const detail = parseAiInsightDetail(await getAiInsightDetail({ zoltCode, detailId }));
  if (!detail) throw missing();
  return { title: detail.title, date: detail.date, body: detail.content || detail.abstract, attachments: '' };
}

async function loadDocument(documentType: 'na' | 'qelm', documentId: string): Promise<ReadDocument> {
  const record = normalizeDocumentRecord(
    await getDocumentDetail({ documentType, documentId, caller: 'api' }),
  );
  if (!record) throw missing();
  const { title, date, content, attachments } = record;
  return { title, date, body: outdentBody(content), attachments };
}

/** The full text, where the list knew an id. */
function loaderFor(zoltCode: string, kind: string, { detailId, documentId }: ReadingEntry) {
  if (kind === 'insight') return detailId && (() => loadInsight(zoltCode, detailId));
  if (kind === 'announcement') return documentId && (() => loadDocument('na', documentId));
  return kind === 'report' && documentId && (() => loadDocument('qelm', documentId));
}

/** Lists write labels beside an address: "PDF|https://…". */
export function pickAttachmentUrl(text: string): string {
  const pieces = text.split('|').flatMap((piece) => piece.trim() || []);
  const picked = pieces.find((piece) => /^https?:\/\//i.test(piece)) ?? pieces[0];
  try {
    const url = new URL(picked, 'http://localhost');
    return /^https?:$/.test(url.protocol) && !url.username && !url.password ? picked : '';
  } catch {
    return '';
  }
}

/** A document from one of the lists on a security's page. */
export function ReadingDetailPage() {
  const { t } = useTranslation();
  const { pathname, search } = useLocation();
  const { zoltCode = '', kind = '', entryId = '' } = useParams();
  const entry = useMemo(
    () => readReadingEntry(zoltCode, kind, entryId, search),
    [zoltCode, kind, entryId, search],
  );
  const load = loaderFor(zoltCode, kind, entry);
  const full = useLoad(load && pathname + search, () => (load ? load() : Promise.reject(missing())));

  const isInsight = kind === 'insight';
  const pageTitle = (isInsight && entry.title) || t(TITLES[kind] ?? 'assetsStockDetailTitle');
  const title = full.data?.title || entry.title;
  const date = entry.date || full.data?.date;
  const body = full.data?.body || (isInsight && entry.body);
  const isLoading = Boolean(load) && full.status === 'loading' && !full.data;
  const attachment = pickAttachmentUrl(full.data?.attachments || entry.attachment);
  const hasFile = (kind === 'announcement' || kind === 'report') && attachment;

  return (
    <DocumentPage title={pageTitle}>
      <article className="document-page__article">
        {title && title !== pageTitle && <h2>{title}</h2>}
        {date && <p className="document-page__date">{date}</p>}
        {load && full.status !== 'ready' && (
          <LoadState
            of={full}
            waiting={t('assetsLoading')}
            failed={t('assetsError')}
            isLine={Boolean(body)}
          />
        )}
        {body && (
          <LazyPart placeholder={<Placeholder kind="lines" count={8} />}>
            <MarkdownContent text={body} taskState="completed" />
          </LazyPart>
        )}
        {!body && !isLoading && !hasFile && (entry.body || full.status !== 'failed') && (
          <p className="document-page__text">{entry.body || t('assetsEmpty')}</p>
        )}
      </article>
      {!body && !isLoading && hasFile && (
        <div className="document-page__file">
          <LazyRemotePdf url={attachment} title={title} />
        </div>
      )}
    </DocumentPage>
  );
}
