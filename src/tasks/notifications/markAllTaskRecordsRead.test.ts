/*
 * Runs the marking against pages held in memory and checks which conversations reach markRead, in
 * which order, and how the promise ends.
 */
import { expect, it, vi } from 'vitest';
import { markAllTaskRecordsRead } from './markAllTaskRecordsRead';

const unread = (contextId: string, source?: number) => ({ id: contextId, contextId, source, readFlag: 0 });
const read = { id: 'r', contextId: 'r', source: 1, readFlag: 1 };

it.each([
  ['each conversation once', [[unread('a', 1), read], [unread('a', 1)]], ['a'], undefined],
  ['nothing that is read', [[read]], [], undefined],
  ['nothing when a record names no task', [[unread('a', 1), unread('b')], []], [], 'identity'],
  [
    'nothing when every page is the same',
    [
      [unread('a', 1), read],
      [unread('a', 1), read],
    ],
    [],
    'Repeated',
  ],
])('marks %s', async (_name, pages, marked, failure) => {
  const markRead = vi.fn(async () => undefined);
  // A second page may follow although hasNextPage is false, since the loop goes by the number of
  // records alone.
  const fetchPage = async ({ pageNo }: { pageNo: number }) => ({
    records: pages[pageNo - 1],
    hasNextPage: false,
  });
  // With a page size of 2, two records make a full page and lead to another fetch, while one
  // record ends the loop.
  const outcome = markAllTaskRecordsRead({ fetchPage, markRead, businessCode: '438', pageSize: 2 });
  if (failure) await expect(outcome).rejects.toThrow(failure);
  else await outcome;
  expect(markRead.mock.calls.map(([mark]: { contextId?: string }[]) => mark.contextId)).toEqual(marked);
});
