// @vitest-environment jsdom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { uploadFile } from './uploadFile';

/** Takes everything at once. */
class FakeRequest {
  status = 200;
  upload = {};
  onload = () => undefined;
  open = () => undefined;
  setRequestHeader = () => undefined;
  send = () => this.onload();
}

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(console, 'error').mockReturnValue();
  vi.stubGlobal('XMLHttpRequest', FakeRequest);
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

const file = Object.assign(new File(['abc'], 'a.pdf'), { arrayBuffer: async () => Buffer.from('abc') });

/** What becomes of a file when the service names this storage and then tells these states, one at each question. */
function upload(provider: string, ...states: object[]) {
  const target = { presignedUrl: 'https://x.example/1', resourceId: 'r' };
  const answer = (url: string) => {
    if (url.endsWith('/config')) return { defaultStorageProvider: provider };
    return url.endsWith('/upload') ? { data: { files: [target] } } : { data: states.shift() };
  };
  vi.stubGlobal('fetch', async (url: string) => new Response(JSON.stringify(answer(url))));
  const result = uploadFile(file, {
    signal: new AbortController().signal,
    assertActive: () => undefined,
    onProgress: () => undefined,
  }).then(
    ({ fileId, url }) => `${fileId} ${url}`,
    (error: Error) => error.message,
  );
  return vi.runAllTimersAsync().then(() => result);
}

const done = { status: 'finish', fileId: 'f', url: '/f' };

it.each([
  ['f https://x.example/f', 'COS', [{ ...done, url: 'https://x.example/f' }]],
  ['f /f', 'azure', [{ status: 'Parsing' }, { status: 'ready' }, done]],
  ['Unsupported storage provider', 's3', []],
  ['Missing completed file identity', 'cos', [done]],
  ['Missing completed file identity', 'azure', [{ ...done, fileId: ' ' }]],
  ['Missing completed file identity', 'minio', [{ ...done, url: 'https://me:word@x.example/f' }]],
  ['File processing failed', 'azure', [{ status: 'failed' }]],
  ['Invalid processing status', 'azure', [{}]],
  ['File processing timed out', 'azure', Array.from({ length: 150 }, () => ({ status: 'waiting' }))],
])('ends with "%s" (%s)', async (outcome, provider, states) => {
  expect(await upload(provider, ...states)).toBe(outcome);
});
