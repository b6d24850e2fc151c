import { sessionHeaders } from '~/app/net/sessionHeaders';
import { SPEECH_APP_ID } from '~/app/base/settings';
import { translate } from '~/i18n/translate';
import { SpeechFault } from './SpeechFault';

export const SAMPLE_RATE = 16_000;

/** The types under which a format comes; it is asked for by the first. */
const SPEECH_FORMATS = {
  pcm: ['audio/pcm', 'audio/x-pcm'],
  mp3: ['audio/mpeg', 'audio/mp3'],
  wav: ['audio/wav', 'audio/x-wav', 'audio/wave'],
};

/** Inside this page of the host its own proxy adds the session. */
const isHostOwnPage = () =>
  window.location.protocol === 'orvexapp:' && window.location.hostname === 'localhost';

function faultOf({ ok, status, headers }: Response, types: string[]): string {
  if (status === 401 || status === 403) return translate('speech.signIn');
  if (!ok) return translate('speech.unavailable', { status });
  const type = (headers.get('content-type') ?? '').split(';')[0].trim().toLowerCase();
  return [...types, 'application/octet-stream'].includes(type) ? '' : translate('speech.wrongFormat');
}

interface SpeechRequest {
  content: string;
  signal?: AbortSignal;
  /** "pcm" is sound as it is made: 16-bit samples, lowest byte first, one channel. */
  responseFormat?: keyof typeof SPEECH_FORMATS;
  voice?: string;
  appId?: string;
}

/** Has a text spoken. The request is sent once: a renewed session would come too late for a listener. */
export async function requestSpeech({
  content,
  signal,
  responseFormat = 'pcm',
  voice = 'female',
  appId = SPEECH_APP_ID,
}: SpeechRequest): Promise<Response> {
  if (!content.trim()) throw new SpeechFault(translate('speech.noText'));
  if (!Object.hasOwn(SPEECH_FORMATS, responseFormat))
    throw new SpeechFault(translate('speech.unknownFormat'));
  const types = SPEECH_FORMATS[responseFormat];
  const appid = appId.trim();
  const response = await fetch('/mdadapter/HQAPP/speechflow', {
    method: 'POST',
    credentials: 'include',
    cache: 'no-store',
    signal,
    headers: {
      'Content-Type': 'application/json',
      Accept: types[0],
      ...(isHostOwnPage() ? {} : sessionHeaders()),
    },
    body: JSON.stringify({
      content,
      responseFormat,
      sampleRate: SAMPLE_RATE,
      voice,
      ...(appid && { appid }),
    }),
  });
  const fault = signal?.aborted ? translate('speech.cancelled') : faultOf(response, types);
  if (!fault) return response;
  response.body?.cancel().catch(() => undefined);
  throw signal?.aborted ? new DOMException(fault, 'AbortError') : new SpeechFault(fault);
}
