import { isRecord, recordOf } from '~/app/base/records/read';
import { buildRequestHeaders, currentAgentId } from '~/app/net/requestHeaders';
import { hasNewSession, isSessionError, presentSession, refreshSessionOnce } from '~/app/net/sessionRecovery';
import { asText } from '../records/rowValues';
import { MeetingVodError, type MeetingVodPhase, uploadCancelled } from './MeetingVodError';

interface PostOptions {
  language: string;
  phase: MeetingVodPhase;
  signal?: AbortSignal;
}

/** Longer than any answer takes: without an end nothing else could ever be uploaded. */
const NOTIFY_LIMIT_MS = 120_000;

function headersFor(language: string) {
  const isEnglish = /^en/i.test(language);
  const locale = isEnglish ? 'en-US' : 'zh-CN';
  const extra = {
    'Accept-Language': locale,
    terminal_type: 'pelmo',
    terminaltype: '10048',
    'X-A2A-Agent-ID': currentAgentId(),
    'x-language': isEnglish ? 'en' : 'zh',
    'zolt-language': locale,
  };
  return buildRequestHeaders({ extra });
}

async function readReply(response: Response, phase: MeetingVodPhase): Promise<unknown> {
  const reply: unknown = await response.json().catch(() => undefined);
  const { code, message, data } = recordOf(reply);
  const cause = response.ok ? reply : response.status;
  if (isSessionError(cause)) {
    // This request isn't sent again, but the next tap finds a session that works.
    void refreshSessionOnce({ source: `meeting:vod-${phase}`, error: code ?? response.status });
  }
  if (!response.ok) {
    // What the service refuses it hasn't done.
    const isRefusal = response.status >= 400 && response.status < 500;
    throw new MeetingVodError(asText(message) || `HTTP_${response.status}`, {
      phase,
      cause,
      ...(isRefusal && { outcomeUnknown: false }),
    });
  }
  if (!isRecord(reply)) throw new MeetingVodError('录音上传响应格式异常', { phase });
  if ((code ?? undefined) === undefined) throw new MeetingVodError('录音上传响应缺少处理结果', { phase });
  if (Number(code) !== 0) {
    throw new MeetingVodError(asText(message) || `录音上传失败（${asText(code)}）`, {
      phase,
      cause,
      outcomeUnknown: false,
    });
  }
  return data;
}

async function post(path: string, body: object, { language, phase, signal }: PostOptions): Promise<unknown> {
  if (signal?.aborted) throw uploadCancelled(phase);
  const request = new AbortController();
  let cancel: (() => void) | undefined;
  let timer: ReturnType<typeof setTimeout> | undefined;
  const ended = new Promise<never>((_resolve, reject) => {
    cancel = () => reject(uploadCancelled(phase));
    if (phase !== 'notifying') return;
    timer = setTimeout(() => reject(new MeetingVodError('录音上传网络异常', { phase })), NOTIFY_LIMIT_MS);
  });
  signal?.addEventListener('abort', cancel!, { once: true });
  try {
    const answer = fetch(`/aggregation${path}`, {
      method: 'POST',
      credentials: 'include',
      headers: headersFor(language),
      body: JSON.stringify(body),
      signal: request.signal,
    }).then((response) => readReply(response, phase));
    return await Promise.race([answer, ended]);
  } catch (cause) {
    if (cause instanceof MeetingVodError) throw cause;
    throw new MeetingVodError(asText(Object(cause).message) || '录音上传网络异常', { phase, cause });
  } finally {
    clearTimeout(timer);
    signal?.removeEventListener('abort', cancel!);
    // Whoever has been waited for long enough must not arrive after all; an answered request isn't touched by it.
    request.abort();
  }
}

/**
 * Asks the application's own gateway to prepare an upload, or to take one. Nothing is repeated, since nobody knows how
 * far a lost request has got; but that the session is over refuses a file that has come, and mustn't cost it.
 */
export async function postMeetingVod(path: string, body: object, options: PostOptions): Promise<unknown> {
  const sent = presentSession();
  try {
    return await post(path, body, options);
  } catch (error) {
    const { cause } = error as MeetingVodError;
    const isWorthIt = options.phase === 'notifying' && isSessionError(cause);
    if (!isWorthIt || !(await hasNewSession(sent, { source: 'meeting:vod-notifying', error: cause })))
      throw error;
    return post(path, body, options);
  }
}
