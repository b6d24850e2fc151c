// @vitest-environment jsdom
import { beforeEach, expect, it, vi } from 'vitest';
import { textOf } from '~/app/base/records/read';
import { forAccountOnDevice } from './forAccountOnDevice';

const phone = { user: 'ann', storage: {} as Record<string, string>, writes: 0 };
const answers: ((value: string) => void)[] = [];
const ask = vi.fn(
  (signal: AbortSignal) =>
    new Promise<string>((resolve, reject) => {
      signal.addEventListener('abort', () => reject(new Error('ended')));
      answers.push((value) => (value === 'failure' ? reject(new Error(value)) : resolve(value)));
    }),
);
const RETIRED = { name: 'AbortError' };

/** Each is a page of its own, as after a restart, or beside another one. */
const page = (onChange?: (value: string) => void) =>
  forAccountOnDevice(ask, {
    place: 'orvex_virtual_agents',
    read: (stored) => textOf(stored) || undefined,
    isFresh: (value) => !value.startsWith('old'),
    onChange,
  });
const settled = () => vi.advanceTimersByTimeAsync(0);

beforeEach(() => {
  vi.useFakeTimers();
  localStorage.clear();
  answers.length = 0;
  vi.clearAllMocks();
  Object.assign(phone, { user: 'ann', storage: {}, writes: 0 });
  window.zlobject = {
    shellreq: () => JSON.stringify({ loginname: phone.user }),
    getData: (_space, key) => phone.storage[key] ?? '',
    saveData: (_space, key, value) => {
      phone.writes += 1;
      phone.storage[key] = value;
    },
  };
});

it('serves the next page with what the phone has kept, each user with their own', async () => {
  const memory = page();
  const both = [memory.get(), memory.get()];
  answers[0]('one');
  expect(await Promise.all(both)).toEqual(['one', 'one']);
  memory.set('two');
  memory.set('three');
  await settled();
  expect([ask.mock.calls.length, phone.writes]).toEqual([1, 1]);
  expect([
    phone.storage['orvex_virtual_agents:ann'],
    localStorage.getItem('orvex_virtual_agents:ann'),
  ]).toEqual(['"three"', '"three"']);
  expect(await page().get()).toBe('three');
  phone.user = 'bob';
  expect([memory.peek(), page().peek()]).toEqual([undefined, undefined]);
  phone.user = 'ann';
  phone.storage = {};
  expect(memory.peek()).toBe('three');
});

it('ends a request that hangs when somebody asks anew, and answers both', async () => {
  const memory = page();
  const waiting = [memory.get()];
  vi.advanceTimersByTime(30_000);
  waiting.push(memory.get());
  answers[1]('one');
  expect(await Promise.all(waiting)).toEqual(['one', 'one']);
  expect(ask.mock.calls[0][0].aborted).toBe(true);
});

it.each<[string, (memory: ReturnType<typeof page>) => void, string | undefined]>([
  ['a newer write', (memory) => memory.set('written'), 'written'],
  ['a clean-up', (memory) => memory.forget(), undefined],
  ['another user', () => (phone.user = 'bob'), undefined],
])('drops an answer that %s has overtaken', async (_name, overtake, kept) => {
  const memory = page();
  const late = memory.reload();
  overtake(memory);
  answers[0]('late');
  await expect(late).rejects.toMatchObject(RETIRED);
  await settled();
  expect([memory.peek(), page().peek()]).toEqual([kept, kept]);
});

it('keeps a makeshift to itself, and the old value through a failure', async () => {
  const onChange = vi.fn();
  const memory = page(onChange);
  memory.set('old');
  await settled();
  const failed = memory.get();
  answers[0]('failure');
  await expect(failed).rejects.toThrow('failure');
  memory.hold('old, in other words');
  await settled();
  window.dispatchEvent(new Event('orvex:page-visible'));
  expect([memory.peek(), page().peek()]).toEqual(['old, in other words', 'old']);
  expect(onChange).toHaveBeenCalledOnce();
});

it('takes over what another page of the phone has stored, also before its own answer', async () => {
  const onChange = vi.fn();
  const [lower, upper] = [page(onChange), page()];
  lower.set('old');
  await settled();
  const asked = lower.reload();
  upper.set('renamed above');
  await settled();
  onChange.mockClear();
  window.dispatchEvent(new Event('focus'));
  expect(lower.peek()).toBe('renamed above');
  expect(onChange).toHaveBeenCalledExactlyOnceWith('renamed above');
  answers[0]('old');
  expect(await asked).toBe('renamed above');
});

it('leaves nothing behind, nor a text that is too long', async () => {
  localStorage.setItem('orvex_virtual_agents:somebody', '"of an earlier user"');
  const memory = page();
  memory.set('short');
  await settled();
  memory.set('l'.repeat(1_000_001));
  await settled();
  expect([memory.peek()?.length, page().peek()]).toEqual([1_000_001, undefined]);
  memory.set('short');
  memory.forget();
  await settled();
  expect([memory.peek(), phone.storage['orvex_virtual_agents:ann'], localStorage.length]).toEqual([
    undefined,
    '',
    0,
  ]);
});
