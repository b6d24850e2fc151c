import { SpeechFault } from './SpeechFault';

/** Waits for work, but not for ever: fails after the limit, and ends with nothing as soon as nobody wants it any more. */
export function within<T>(
  work: Promise<T>,
  limitMs: number,
  lateMessage: string,
  signal?: AbortSignal,
): Promise<T | undefined> {
  return new Promise((resolve, reject) => {
    const timer = setTimeout(() => reject(new SpeechFault(lateMessage)), limitMs);
    const cancel = () => resolve(undefined);
    signal?.addEventListener('abort', cancel);
    if (signal?.aborted) cancel();
    work.then(resolve, reject).finally(() => {
      clearTimeout(timer);
      signal?.removeEventListener('abort', cancel);
    });
  });
}
