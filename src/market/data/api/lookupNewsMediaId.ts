import { sessionHeaders } from '~/app/net/sessionHeaders';
import { mobileSiteOrigin } from '~/app/base/settings';

interface MediaIdReply {
  docs?: { code?: string[] }[];
}

/**
 * Asks under which code a document's page is found. News is named by its encrypted id alone, an announcement by a
 * record. The service sits on another site and reads plain text only.
 */
export async function lookupNewsMediaId(query: string | object): Promise<MediaIdReply> {
  const response = await fetch(`${mobileSiteOrigin}/zstock_share/news/get_media_data`, {
    method: 'POST',
    credentials: 'omit',
    headers: { 'Content-Type': 'text/plain', ...sessionHeaders() },
    body: typeof query === 'string' ? query : JSON.stringify(query),
  });
  if (!response.ok) throw new Error(`资讯编号查询失败（HTTP ${response.status}）`);
  return response.json();
}
