// @vitest-environment jsdom
import i18next from 'i18next';
import { beforeEach, expect, it, vi } from 'vitest';
import { initTranslations } from '~/i18n/translate';
import { invalidateAccountScope } from './accountScope';
import { forAccount } from './forAccount';

const host = { user: 'ann' };
const answers: ((value: string) => void)[] = [];
const ask = vi.fn(
  (_id?: string, _day?: number) =>
    new Promise<string>((resolve, reject) => {
      answers.push((value) => (value === 'failure' ? reject(new Error(value)) : resolve(value)));
    }),
);
const settled = () => vi.advanceTimersByTimeAsync(0);

beforeEach(() => {
  vi.useFakeTimers();
  host.user = 'ann';
  answers.length = 0;
  ask.mockClear();
  window.zlobject = { shellreq: () => JSON.stringify({ loginname: host.user }) };
});

it('asks once for all, again after its time, and again after a failure', async () => {
  const memory = forAccount(ask, { minutes: 5 });
  const failed = Promise.allSettled([memory.get('a'), memory.get('a')]);
  answers[0]('failure');
  await failed;
  const both = [memory.get('a'), memory.get('a')];
  answers[1]('one');
  expect(await Promise.all(both)).toEqual(['one', 'one']);
  expect(await memory.get('a')).toBe('one');
  vi.advanceTimersByTime(5 * 60_000);
  void memory.get('a');
  expect(ask).toHaveBeenCalledTimes(3);
});

it.each([
  ['hangs', 30_000, () => undefined],
  ['was forgotten', 0, (memory: { forget: (id: string) => void }) => memory.forget('a')],
])('sends something again when the first request %s, and ends that one', async (_why, ms, prepare) => {
  const signals: AbortSignal[] = [];
  const memory = forAccount((id: string) => (signal) => {
    signals.push(signal);
    signal.addEventListener('abort', () => answers[0]('failure'));
    return ask(id);
  });
  const waiting = [memory.get('a'), memory.get('a')];
  vi.advanceTimersByTime(ms);
  prepare(memory);
  waiting.push(memory.get('a'));
  answers[1]('one');
  expect(await Promise.all(waiting)).toEqual(['one', 'one', 'one']);
  expect(signals.map(({ aborted }) => aborted)).toEqual([true, false]);
});

it('asks again the next day for what tells of today', async () => {
  vi.setSystemTime(new Date(2026, 4, 4, 23, 50));
  const memory = forAccount(ask, { isOfToday: true });
  memory.set('monday', 'a');
  vi.advanceTimersByTime(9 * 60_000);
  expect(memory.peek('a')).toBe('monday');
  vi.advanceTimersByTime(60_000);
  expect(memory.peek('a')).toBeUndefined();
});

it('asks anew in another language, and drops what is late in the old one', async () => {
  initTranslations('zh-CN');
  const memory = forAccount(ask);
  void memory.get('a');
  await i18next.changeLanguage('en-US');
  const english = memory.get('a');
  answers[1]('Moutai');
  answers[0]('茅台');
  expect(await english).toBe('Moutai');
  await settled();
  expect(await memory.get('a')).toBe('Moutai');
  await i18next.changeLanguage('zh-CN');
  void memory.get('a');
  expect(ask).toHaveBeenCalledTimes(3);
});

it('keeps the old value until a new one has come', async () => {
  const memory = forAccount(ask);
  memory.set('old', 'a');
  const failed = memory.reload('a').catch(() => memory.peek('a'));
  answers[0]('failure');
  expect(await failed).toBe('old');
  void memory.reload('a');
  answers[1]('new');
  await settled();
  expect(memory.peek('a')).toBe('new');
});

it('forgets by the first parts of the key, and what is late with it', async () => {
  const memory = forAccount(ask);
  memory.set('kept', '1', 5);
  memory.set('kept', '12', 5);
  const late = memory.get('1');
  memory.forget('1');
  answers[0]('late');
  expect([await late, memory.peek('1'), memory.peek('1', 5), memory.peek('12', 5)]).toEqual([
    'late',
    undefined,
    undefined,
    'kept',
  ]);
});

it('belongs to one account', async () => {
  const memory = forAccount(ask);
  memory.set('of ann', 'a');
  const late = memory.get('b');
  host.user = 'bob';
  expect(memory.peek('a')).toBeUndefined();
  answers[0]('of ann');
  await expect(late).rejects.toThrow('Account scope changed');
  host.user = 'ann';
  memory.set('of ann', 'a');
  host.user = 'bob';
  invalidateAccountScope();
  host.user = 'ann';
  expect(memory.peek('a')).toBeUndefined();
});
