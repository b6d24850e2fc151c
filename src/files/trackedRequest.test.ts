// @vitest-environment jsdom
import { beforeEach, expect, it, vi } from 'vitest';
import { ServiceError } from '~/app/net/callService';
import { initTranslations } from '~/i18n/translate';
import { trackedRequest } from './trackedRequest';

initTranslations('en-US');
const sendLocalLog = vi.fn();

beforeEach(() => vi.stubGlobal('zlobject', { sendLocalLog: sendLocalLog.mockReset() }));

it.each([
  ['a refusal', async () => ({ status: '1' }), /short break/, true, 0],
  [
    'a refusal that its client throws',
    () => Promise.reject(new ServiceError('4', { reply: { status: '4' } })),
    /./,
    false,
    0,
  ],
  ['an abort', () => Promise.reject(new DOMException('', 'AbortError')), /./, true, 0],
  ['an expired session', () => Promise.reject(403), /./, false, 0],
  ['a broken line, of which the phone sends its log', () => Promise.reject(new TypeError()), /./, false, 1],
])('tells of %s', async (_name, service, words, isRetry, logs) => {
  const [start, state] = trackedRequest<[], { status: string }>(service);
  await start();
  const { loading, data, error } = state.get();
  expect([loading, data, error?.isRetry]).toEqual([false, undefined, isRetry]);
  expect(error?.error).toMatch(words);
  expect(sendLocalLog).toHaveBeenCalledTimes(logs);
});

it('drops the answer to an earlier call', async () => {
  const answers: ((name: string) => void)[] = [];
  const [start, state] = trackedRequest(
    () =>
      new Promise<{ status: string; name: string }>((resolve) => {
        answers.push((name) => resolve({ status: '0', name }));
      }),
  );
  const both = [start(), start()];
  answers[1]('second');
  answers[0]('first');
  await Promise.all(both);
  expect(state.get()).toMatchObject({ loading: false, data: { name: 'second' } });
});
