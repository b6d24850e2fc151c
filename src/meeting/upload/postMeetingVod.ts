import { isRecord, recordOf } from '~/app/base/records/read';
import { buildRequestHeaders, currentAgentId } from '~/app/net/requestHeaders';
import { withSessionRetry } from '~/app/net/sessionRecovery';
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

/** In the form from which `withSessionRetry` tells an expired session. */
interface Answer {
  /** Of a request that has failed. */
  status?: number;
  /** Nothing when it can't be read. */
  responseData: unknown;
}

function resultOf({ status, responseData }: Answer, phase: MeetingVodPhase): unknown {
  const { code, message, data } = recordOf(responseData);
  if (status) {
    // What the service refuses it hasn't done.
    const isRefusal = status >= 400 && status < 500;
    throw new MeetingVodError(asText(message) || `HTTP_${status}`, {
      phase,
      ...(isRefusal && { outcomeUnknown: false }),
    });
  }
  if (!isRecord(responseData)) throw new MeetingVodError('录音上传响应格式异常', { phase });
  if ((code ?? undefined) === undefined) throw new MeetingVodError('录音上传响应缺少处理结果', { phase });
  if (Number(code) !== 0) {
    throw new MeetingVodError(asText(message) || `录音上传失败（${asText(code)}）`, {
      phase,
      outcomeUnknown: false,
    });
  }
  return data;
}

/**
 * Asks the application's own gateway to prepare an upload, or to take one. Nothing is repeated, since nobody knows how
 * far a lost request has got. Only an expired session, which refuses a file that has come, mustn't cost it.
 */
export async function postMeetingVod(
  path: string,
  body: object,
  { language, phase, signal }: PostOptions,
): Promise<unknown> {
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
  const send = async (): Promise<Answer> => {
    const response = await fetch(`/aggregation${path}`, {
      method: 'POST',
      credentials: 'include',
      headers: headersFor(language),
      body: JSON.stringify(body),
      signal: request.signal,
    });
    const responseData: unknown = await response.json().catch(() => undefined);
    return { status: response.ok ? undefined : response.status, responseData };
  };
  try {
    const answer = withSessionRetry(send, {
      source: `meeting:vod-${phase}`,
      maxRetries: 1,
      repeats: phase === 'notifying',
    });
    return resultOf(await Promise.race([answer, ended]), phase);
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
