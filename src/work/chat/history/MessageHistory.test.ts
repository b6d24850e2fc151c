import { expect, it } from 'vitest';
import type { MessagePage } from '../../data/records/WorkRecords';
import { mergeMessages } from './mergeMessages';
import { canLoadOlder, emptyHistory, type MessageHistory, takeLatest, takeOlder } from './MessageHistory';

const message = (number: number) => ({ id: `${number}` });
const range = (from: number, to: number) =>
  Array.from({ length: to - from + 1 }, (_, index) => message(from + index));
/** Page `pageNo` of a chat with messages 1 to `total`. */
const page = (total: number, pageNo = 1): MessagePage => {
  const end = total - (pageNo - 1) * 50;
  return { items: range(Math.max(1, end - 49), end), total, pageNo, has_more: end > 50 };
};
const ids = ({ messages }: MessageHistory) => messages.map(({ id }) => Number(id));
const older = (history: MessageHistory, total: number) =>
  takeOlder(history, history, page(total, history.nextOlder));

it('reads 120 messages in three pages', () => {
  let history = takeLatest(emptyHistory(), page(120));
  history = older(history, 120);
  expect([ids(history).length, canLoadOlder(history)]).toEqual([100, true]);
  history = older(history, 120);
  expect(ids(history)).toEqual(range(1, 120).map(({ id }) => Number(id)));
  expect(canLoadOlder(history)).toBe(false);
});

it('keeps the order when messages come between two older pages', () => {
  let history = takeLatest(emptyHistory(), page(120));
  history = takeLatest(history, page(122));
  history = older(history, 122);
  expect(ids(history)).toEqual(range(23, 122).map(({ id }) => Number(id)));
});

it('begins anew behind a page that has nothing in common with what is there', () => {
  const history = takeLatest(takeLatest(emptyHistory(), page(60)), page(200));
  expect([history.nextOlder, history.boundary]).toEqual([2, '151']);
});

it.each([
  ['appends what follows', [1, 2], [2, 3], undefined, [1, 2, 3]],
  ['puts a page before its anchor', [5, 6], [3, 4], '5', [3, 4, 5, 6]],
  ['fills a gap where it is', [1, 3], [1, 2, 3], undefined, [1, 2, 3]],
  ['trusts shared messages more than an anchor', [3, 4, 5, 6], [1, 2, 3, 4], '5', [1, 2, 3, 4, 5, 6]],
])('%s', (_name, known, incoming, anchor, result) => {
  const merged = mergeMessages(known.map(message), incoming.map(message), anchor);
  expect(merged.map(({ id }) => Number(id))).toEqual(result);
});
