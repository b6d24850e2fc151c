import { afterEach, expect, it, vi } from 'vitest';
import { sendWithProgress } from './sendWithProgress';

const MINUTE = 60_000;

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

it('gives up ten minutes after the last progress, not after the beginning', async () => {
  vi.useFakeTimers();
  const begin = Date.now();
  const request = {
    upload: {} as { onprogress: (event: object) => void },
    timeout: 0,
    ontimeout: () => {},
    open: () => {},
    send: () => {
      const look = setInterval(() => {
        if (Date.now() - begin < request.timeout) return;
        clearInterval(look);
        request.ontimeout();
      }, MINUTE);
    },
  };
  vi.stubGlobal('XMLHttpRequest', function XMLHttpRequest() {
    return request;
  });
  const { signal } = new AbortController();
  const sending = sendWithProgress({ url: '/', headers: {}, body: new Blob(), signal, onPercent: () => {} });
  const end = vi.fn(() => Date.now() - begin);
  const ended = sending.catch(end);
  await vi.advanceTimersByTimeAsync(9 * MINUTE);
  request.upload.onprogress({ lengthComputable: true, loaded: 1, total: 100 });
  await vi.advanceTimersByTimeAsync(9 * MINUTE);
  expect(end).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(MINUTE);
  expect(await ended).toBe(19 * MINUTE);
});
