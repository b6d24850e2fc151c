// @vitest-environment jsdom
import { expect, it, vi } from 'vitest';
import { deleteVisitActivity, listCustomerActivities } from './customerActivityApi';

/**
 * Stands in for the global `fetch`, so the requests pass through the real link service and can be
 * read from the recorded calls.
 */
const fetchMock = vi.fn();

/**
 * The reset also clears the recorded calls, so `calls[0]` is the first request since the latest
 * `answer`. Each call gets a new `Response`, as a body can be read just once.
 */
function answer(reply: object) {
  fetchMock.mockReset().mockImplementation(async () => new Response(JSON.stringify(reply)));
  vi.stubGlobal('fetch', fetchMock);
}

/**
 * The IDs are numbers here, yet the assertions expect texts: 1 becomes "1" and 901 becomes "901".
 */
const VISIT = { activityId: 1, activityType: 'VISIT', creativeId: 901, activityVersion: 'v2' };
const page = { data: [VISIT], hasMore: true, visitConsumed: 1, conversationConsumed: 0 };

it('reads what a client did, and deletes that visit', async () => {
  answer({ code: 0, data: { ...page, data: [{ ...VISIT, activityAt: '2026-03-02T10:20:30.123456Z' }] } });
  const { items, cursor, hasMore } = await listCustomerActivities('71');
  // The six digits .123456 are cut to .123 before parsing, and month 2 of `Date.UTC` is March.
  // `recordId` falls back to the activity ID, because the visit has no `a2aRecordId`.
  expect(items[0]).toMatchObject({ recordId: '1', updateTimeMills: Date.UTC(2026, 2, 2, 10, 20, 30, 123) });
  expect([cursor, hasMore]).toEqual([{ visitConsumed: 1, conversationConsumed: 0 }, true]);
  expect(fetchMock.mock.calls[0][0]).toMatch(
    /relationshipId=71&current=1&pageSize=20&visitConsumed=0&conversationConsumed=0$/,
  );

  answer({ code: 0, data: true });
  await deleteVisitActivity('71', items[0]);
  expect(JSON.parse(fetchMock.mock.calls[0][1].body)).toEqual({
    relationshipId: '71',
    activityType: 'VISIT',
    creativeId: '901',
    activityVersion: 'v2',
  });
  // A reply with code 0 isn't enough: the deletion counts as done when the data is exactly `true`.
  answer({ code: 0, data: false });
  await expect(deleteVisitActivity('71', items[0])).rejects.toThrow();
});

// Each reply breaks one condition of the reader, whose plain errors must reach the caller with the
// code "unreadable".
it.each([
  ['success as a text', { code: '0', data: page }],
  ['no list', { code: 0, data: { ...page, data: undefined } }],
  ['an end as a text', { code: 0, data: { ...page, hasMore: 'true' } }],
  ['a broken cursor', { code: 0, data: { ...page, visitConsumed: -1 } }],
])('refuses %s', async (_name, reply) => {
  answer(reply);
  await expect(listCustomerActivities('71')).rejects.toMatchObject({ code: 'unreadable' });
});

it('asks nothing about a client without a relationship', async () => {
  answer({ code: 0, data: page });
  // The check comes before the request, so both IDs are rejected without a call to `fetch`.
  for (const id of ['', '0']) await expect(listCustomerActivities(id)).rejects.toThrow();
  expect(fetchMock).not.toHaveBeenCalled();
});
