// @vitest-environment jsdom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { checkFile, readFile, readTextFile } from './readFile';

const fetched = vi.fn<typeof fetch>();
const refreshSession = vi.fn();
const refused = JSON.stringify({ code: 10010, success: false, message: 'The session has expired.' });

beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal('fetch', fetched.mockReset());
  refreshSession.mockReset();
  window.zlobject = { shellreq: () => '', refreshSession };
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  delete window.zlobject;
});

it('asks for a new session when a record stands in place of the file, and then reads the file', async () => {
  fetched.mockResolvedValueOnce(new Response(refused)).mockResolvedValueOnce(new Response('a,b'));
  const text = readTextFile('project/a.csv', { contextId: 'c1' });
  await vi.advanceTimersByTimeAsync(2500);
  expect(await text).toBe('a,b');
  expect(refreshSession).toHaveBeenCalledTimes(1);
  expect(fetched.mock.lastCall?.[0]).toBe('/trellin/estuary/c1/project/a.csv?redirect=false');
});

it.each([
  ['a refusal that stays', () => new Response(refused), 'Load pdf failed: 10010'],
  ['a file that is gone', () => new Response('', { status: 404 }), 'Load pdf failed: 404'],
])('fails for %s', async (_name, answer, message) => {
  fetched.mockImplementation(async () => answer());
  const file = readFile('/trellin/files/f1/a.pdf', { failure: 'Load pdf failed: ' });
  const failure = expect(file).rejects.toThrow(message);
  await vi.advanceTimersByTimeAsync(2500);
  await failure;
});

it('renews the session before a host fetches a file by itself, and reads none to its end', async () => {
  const file = new Response(new ReadableStream(), { headers: { 'content-length': '90000' } });
  fetched.mockResolvedValueOnce(new Response(refused)).mockResolvedValueOnce(file);
  const check = checkFile('/trellin/files/f1/a.pdf');
  await vi.advanceTimersByTimeAsync(2500);
  await check;
  expect(refreshSession).toHaveBeenCalledTimes(1);
  expect(fetched).toHaveBeenCalledTimes(2);
});

it('leaves the signed address of another host as it is, tells it nothing, and takes its records for files', async () => {
  fetched.mockResolvedValue(new Response(refused));
  expect(await readTextFile('https://other.example/a.json?signature=1')).toBe(refused);
  expect(fetched).toHaveBeenCalledWith('https://other.example/a.json?signature=1', { headers: {} });
});
