import { recordOf, textOf } from '~/app/base/records/read';
import { callService, ServiceError } from '~/app/net/callService';
import { requestGet, requestOther } from '~/app/net/requestLayer';

/** News, announcements and research reports. */
export type DocumentType = 'news' | 'na' | 'qelm';

/** Sites whose news comes from the news service itself. */
const NEWS_SITES = ['production', 'experience'];

async function hasNewsService(): Promise<boolean> {
  const config = await requestGet({ url: '/api/config', useGlobalController: false }).catch(() => null);
  return NEWS_SITES.includes(textOf(recordOf(config).site));
}

async function getNews(documentId: string): Promise<{ data: object | null }> {
  const reply = recordOf(
    await requestOther({
      url: '/aggregation/NewsService/news/detail',
      method: 'POST',
      params: { ids: [documentId], simpleRsp: false },
      includeErrorBody: true,
      useGlobalController: false,
      retryOnSessionError: true,
    }).catch((failure: unknown) => {
      // Who may not read the news is told so in the service's words, which come with the status.
      const words = textOf(recordOf(recordOf(failure).responseData).message);
      throw words ? new Error(words, { cause: failure }) : failure;
    }),
  );
  if (reply.code !== 200) throw new Error(textOf(reply.message) || 'NEWS_DETAIL_REQUEST_FAILED');
  const item = recordOf(reply.data)[documentId];
  if (!item) return { data: null };
  const { title, content, date, siteName, url } = recordOf(item);
  return { data: { title, content, date, siteName, originalLink: url } };
}

/** `normalizeDocumentRecord` reads the reply. */
export async function getDocumentDetail(document: {
  documentType: DocumentType;
  documentId: string;
  caller: string;
}): Promise<unknown> {
  if (document.documentType === 'news' && (await hasNewsService())) return getNews(document.documentId);
  return callService({
    url: '/aggregation/api/assets/document-detail',
    method: 'POST',
    params: document,
    repeats: true,
    useGlobalController: false,
    read: (_data, reply) => reply,
  }).catch((error: unknown) => {
    // The page tells a missing permission by the service's words.
    const isSilent =
      error instanceof ServiceError && error.code === 'refused' && !textOf(recordOf(error.reply).message);
    throw isSilent ? new Error('DOCUMENT_DETAIL_REQUEST_FAILED', { cause: error }) : error;
  });
}
