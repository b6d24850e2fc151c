import { sessionHeaders } from '~/app/net/sessionHeaders';
import { mobileSiteOrigin } from '~/app/base/settings';
import { resolveSessionId } from '~/app/net/resolveSessionId';
import type { NerList } from './NerEntity';

interface NerReply {
  status?: unknown;
  zoltNerPlugInfo?: { succeed?: boolean; data?: NerList };
}

/** The securities that a text names: a list per line that isn't blank, with positions in Unicode characters. */
export async function requestNerEntities(text: string, signal: AbortSignal, scope: string): Promise<NerList> {
  const ensureWanted = () => {
    if (scope && scope !== resolveSessionId()) throw new Error('NER_SESSION_CHANGED');
    if (signal.aborted) throw new Error('NER_ABORTED');
  };
  ensureWanted();
  const response = await fetch(`${mobileSiteOrigin}/zstock_share/ai/process_text`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json', ...sessionHeaders() },
    credentials: 'omit',
    body: JSON.stringify({ text, outType: 'tuple' }),
    signal,
  });
  ensureWanted();
  if (!response.ok) throw new Error(`NER_HTTP_${response.status}`);
  const reply: NerReply | null = await response.json().catch(() => {
    ensureWanted();
    throw new Error('NER_INVALID_RESPONSE');
  });
  ensureWanted();
  const { succeed, data } = reply?.zoltNerPlugInfo ?? {};
  if (String(reply?.status) !== '0' || succeed !== true || !Array.isArray(data))
    throw new Error('NER_UNAVAILABLE');
  return data;
}
