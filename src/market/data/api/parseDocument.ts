import { ServiceError } from '~/app/net/callService';
import { request, requestOther } from '~/app/net/requestLayer';
import { getAppLanguage } from '~/i18n/appLanguage';

const SEARCH_SERVICE = '/unitedweb/JZoltSearch/dynamic/api';

interface ParseReply {
  /** "0" when the request was served. */
  status?: string;
  body?: { data?: { code?: number | string }[] };
}

const post = (path: string, params: object) => ({
  url: SEARCH_SERVICE + path,
  method: 'POST',
  params: { ...params, lang: getAppLanguage() === 'zh-CN' ? 'CHS' : 'ENS' },
});

/** The research report isn't among those that the user may read. */
const NO_PERMISSION = '8';

function checked<Reply extends ParseReply>(reply: Reply | undefined): Reply {
  if (!reply) throw new ServiceError('empty');
  if (reply.status === '0') return reply;
  const message = reply.status === NO_PERMISSION ? 'qelm鉴权失败' : undefined;
  throw new ServiceError(reply.status ?? 'empty', { reply: { ...reply, message } });
}

/** Has a document read, so that questions can be asked about it; rejects when that fails. */
export async function parseDocument(document: object): Promise<ParseReply> {
  // Whoever gives the page's requests up by it ends this one, and none from before.
  window.controller = new AbortController();
  const reply = checked(await requestOther<ParseReply>(post('/pdf/parse', { body: document })));
  const code = reply.body?.data?.[0]?.code;
  // The request may be served and its document fail.
  if (code === undefined || Number(code) !== 0) throw new ServiceError(code ?? 'empty', { reply });
  return reply;
}

/** The same for a picture. */
export const analyseImage = async (fileId = ''): Promise<ParseReply> =>
  checked(
    await request<ParseReply>(
      post('/imageAnalysis', {
        body: { docIds: [{ fileSource: 2, id: fileId }], source: 'Zoltsearch' },
        serviceName: 'imageChat',
      }),
    ),
  );
