// @vitest-environment jsdom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { followPayment } from './followPayment';
import { isDottedVersion, readPayLink } from './openPayLink';
import { formatBillTime, readBillPage } from './billPages';

it.each([
  ['2025-01-02T03:04:05', '2025-01-02 11:04'],
  ['2025-01-02T03:04:05+08:00', '2025-01-02 03:04'],
  ['', '--'],
  ['soon', 'soon'],
])('writes the time of a bill %s as %s', (time, text) => expect(formatBillTime(time)).toBe(text));

const rows = (count: number) => Array.from({ length: count }, (_, orderNo) => ({ orderNo, price: 0.1 }));
it.each([
  ['in an envelope', { data: { records: rows(20), current: 1, totalPage: 3 } }, 20, 2],
  ['at its end', { records: rows(20), current: 3, totalPage: 3 }, 20, undefined],
  ['short, without a number of pages', { list: rows(19) }, 19, undefined],
  ['bare', rows(20), 20, undefined],
  ['missing', {}, 0, undefined],
])('reads a page of bills %s', (_case, reply, count, next) => {
  const page = readBillPage(reply, 1);
  expect([page.items.length, page.next]).toEqual([count, next]);
  if (count) expect(page.items[0].points).toBe(10);
});

it.each([
  ['https://pay.example/1', 'https://pay.example/1'],
  ['javascript:alert(1)', ''],
  [undefined, ''],
])('takes %s for the pay link %s', (written, link) => expect(readPayLink(written)).toBe(link));

it.each([
  ['26.9.1', true],
  [' 26.7.2.001 ', true],
  ['26.9', false],
  ['26.9.1-beta', false],
  ['26.9.99999999999999999', false],
])('tells whether %s is a whole version', (version, isWhole) => {
  expect(isDottedVersion(version)).toBe(isWhole);
});

const answers: ((body: object) => void)[] = [];
beforeEach(() => {
  vi.useFakeTimers();
  answers.length = 0;
  vi.stubGlobal(
    'fetch',
    () => new Promise((resolve) => answers.push((body) => resolve(Response.json(body)))),
  );
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

it('lets only the payment itself change an outcome, and asks no more after one', async () => {
  const stages: string[] = [];
  followPayment({ orderNo: 'R1', limitMs: 60_000, tell: (stage) => stages.push(stage) });
  await vi.advanceTimersByTimeAsync(4000);
  answers[0]({ status: 'PENDING' });
  await vi.advanceTimersByTimeAsync(0);
  answers[1]({ status: 'CLOSED' });
  await vi.advanceTimersByTimeAsync(10_000);
  expect(answers.length).toBe(3);
  answers[2]({ paid: true, status: 'PENDING' });
  await vi.advanceTimersByTimeAsync(0);
  expect(stages).toEqual(['processing', 'failed', 'success']);
});
