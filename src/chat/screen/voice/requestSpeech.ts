import { sessionHeaders } from '~/app/net/sessionHeaders';
import { SPEECH_APP_ID } from '~/app/base/settings';
import { translate } from '~/i18n/translate';
import { SpeechFault } from './SpeechFault';

export const SAMPLE_RATE = 16_000;

const ACCEPTED = ['audio/pcm', 'audio/x-pcm', 'application/octet-stream'];

/** Inside this page of the host its own proxy adds the session. */
const isHostOwnPage = () =>
  window.location.protocol === 'orvexapp:' && window.location.hostname === 'localhost';

function faultOf({ ok, status, headers }: Response): string {
  if (status === 401 || status === 403) return translate('speech.signIn');
  if (!ok) return translate('speech.unavailable', { status });
  const type = (headers.get('content-type') ?? '').split(';')[0].trim().toLowerCase();
  return ACCEPTED.includes(type) ? '' : translate('speech.wrongFormat');
}

/**
 * Has a text spoken. The answer's body is sound as it is made: 16-bit samples, lowest byte first, one channel. The
 * request is sent once: a renewed session would come too late for a listener.
 */
export async function requestSpeech(content: string, signal: AbortSignal): Promise<Response> {
  const response = await fetch('/mdadapter/HQAPP/speechflow', {
    method: 'POST',
    credentials: 'include',
    cache: 'no-store',
    signal,
    headers: {
      'Content-Type': 'application/json',
      Accept: ACCEPTED[0],
      ...(isHostOwnPage() ? {} : sessionHeaders()),
    },
    body: JSON.stringify({
      content,
      responseFormat: 'pcm',
      sampleRate: SAMPLE_RATE,
      voice: 'female',
      ...(SPEECH_APP_ID && { appid: SPEECH_APP_ID }),
    }),
  });
  const fault = faultOf(response);
  if (!fault) return response;
  response.body?.cancel().catch(() => undefined);
  throw new SpeechFault(fault);
}
