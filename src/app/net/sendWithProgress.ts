import { readDataUrl } from '~/app/base/records/readDataUrl';
import { translate } from '~/i18n/translate';

interface Sending {
  url: string;
  method?: string;
  headers: Record<string, string>;
  body: Blob | ArrayBuffer;
  signal: AbortSignal;
  /** Whole numbers up to 100. */
  onPercent: (percent: number) => void;
}

interface SentAnswer {
  status: number;
  text: string;
  /** "" also when another host keeps it from the page. */
  header: (name: string) => string;
}

/** Without any progress: on a slow line a part of a file takes as long as it takes. */
const TIME_LIMIT_MS = 600_000;

/** To the browser a file that is gone, or no longer the page's to read, is a broken line as well. */
const failureOf = (body: Blob | ArrayBuffer): Promise<Error> =>
  (body instanceof Blob && body.size ? readDataUrl(body.slice(0, 1)) : Promise.resolve()).then(
    () => new Error('Network request failed'),
    () => new Error(translate('ChatFileReselect')),
  );

/** Sends a file and tells how far it is, which fetch can't. Resolves with the answer whatever its status is. */
export async function sendWithProgress({
  url,
  method = 'POST',
  headers,
  body,
  signal,
  onPercent,
}: Sending): Promise<SentAnswer> {
  const canceled = () => new DOMException('Upload canceled', 'AbortError');
  if (signal.aborted) throw canceled();
  const request = new XMLHttpRequest();
  const begin = Date.now();
  const abort = () => request.abort();
  try {
    return await new Promise((resolve, reject) => {
      request.open(method, url);
      request.timeout = TIME_LIMIT_MS;
      for (const [name, value] of Object.entries(headers)) request.setRequestHeader(name, String(value));
      request.upload.onprogress = ({ lengthComputable, loaded, total }) => {
        // It counts from the beginning.
        request.timeout = Date.now() - begin + TIME_LIMIT_MS;
        if (lengthComputable && total > 0) onPercent(Math.round((100 * loaded) / total));
      };
      request.onload = () =>
        resolve({
          status: request.status,
          text: request.responseText,
          header: (name) => request.getResponseHeader(name) ?? '',
        });
      request.onerror = () => void failureOf(body).then(reject);
      request.ontimeout = () => reject(new Error('Network request failed: timed out'));
      request.onabort = () => reject(canceled());
      signal.addEventListener('abort', abort);
      request.send(body);
    });
  } finally {
    signal.removeEventListener('abort', abort);
  }
}
