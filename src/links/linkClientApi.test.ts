// @vitest-environment jsdom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { markContactsChanged } from './contactsRevision';
import { getCachedLinkClient, getCachedLinkConversation, listLinkClients } from './linkClientApi';
import { resetLinkCaches } from './resetLinkCaches';

/** What the service answers to each page, from the first. */
let pages: object[] = [];
const asked = vi.fn<(page: string) => void>();

// The status request is answered before anything is recorded, so `asked` counts pages of clients
// only. Page 1 gets the first entry of `pages`; a page beyond the last gets a reply without data.
beforeEach(() => {
  vi.stubGlobal('fetch', async (address: string) => {
    if (address.endsWith('/status')) return Response.json({ code: 0, data: { linkStatus: '1' } });
    const page = new URL(address, 'http://x').searchParams.get('current')!;
    asked(page);
    return Response.json({ code: 0, data: pages[Number(page) - 1] });
  });
});
afterEach(() => {
  resetLinkCaches();
  asked.mockClear();
  vi.unstubAllGlobals();
});

const said = (a2aRecordId: string, lastActiveAt: string, title = '') => ({
  a2aRecordId,
  lastActiveAt,
  title,
});

// A total of 101 at 100 per page makes a second page follow. Client 5 stands on both, and the
// later copy of conversation "a" replaces the earlier one in its old place. The conversation
// without an id is named by relationship and position, "71-2", so three remain: a, 71-2 and b.
it('merges who stands on two pages, puts the latest active first, and finds them again without asking', async () => {
  const lin = { userId: 5, relationshipId: 71, displayName: '林悦' };
  pages = [
    {
      data: [
        { ...lin, conversations: [said('a', '2026-03-01T10:00:00.123456Z', 'old'), {}] },
        { clientId: 'z', name: ' ', conversations: null },
        null,
        { userId: 8, userName: '陈', conversations: [said('c', '2026-03-02 10:00:00')] },
      ],
      total: 101,
    },
    {
      list: [{ ...lin, conversations: [said('a', '2026-03-03T10:00:00Z', 'new'), said('b', '')] }],
      total: 101,
    },
  ];
  const clients = await listLinkClients();
  // Sorted by the newest conversation: 3 March, then 2 March, then a client without any, who
  // counts as 0. The null row vanishes, and a blank name becomes a dash.
  expect(
    clients.map(({ id, name, userId, conversationCount }) => [id, name, userId, conversationCount]),
  ).toEqual([
    ['5', '林悦', 5, 3],
    ['8', '陈', 8, 1],
    ['z', '—', undefined, 0],
  ]);
  expect(clients[0].conversations.map(({ recordId, title }) => recordId + title)).toEqual([
    'anew',
    '71-2',
    'b',
  ]);
  // The very same array, with still one request for each page, shows that the list was kept.
  expect(await listLinkClients()).toBe(clients);
  expect(asked.mock.calls).toEqual([['1'], ['2']]);
  // 71 matches the relationship; 5 matches none, so the client's id is tried next.
  expect(getCachedLinkClient('71')).toBe(clients[0]);
  expect(getCachedLinkClient('5')).toBe(clients[0]);
  // This client came without a relationship id, so the client id 8 stands in for it.
  expect(getCachedLinkConversation('c')).toMatchObject({
    clientName: '陈',
    clientUserId: 8,
    clientRelationshipId: '8',
  });
});

// Three requests: the first list, the one after the change, and one more because an empty list
// isn't kept.
it('asks again after a change on any page, and for what was empty', async () => {
  pages = [{ data: [{ userId: 1 }] }];
  await listLinkClients();
  markContactsChanged();
  pages = [{ data: [] }];
  expect(await listLinkClients()).toEqual([]);
  await listLinkClients();
  expect(asked).toHaveBeenCalledTimes(3);
});

/**
 * One row but a total of 150, so a second page of 100 is announced.
 */
const full = { data: [{ userId: 1 }], total: 150 };

// A second page equal to the first would go on without end, and an empty one after an announced
// follower would hide clients, so both reject instead of returning a partial list.
it.each([
  ['no list', [{ total: 3 }]],
  ['the first page for ever', [full, full]],
  ['an empty page in place of fifty clients', [full, { data: [], total: 150 }]],
])('fails on %s, and asks again', async (_name, answers) => {
  pages = answers;
  await expect(listLinkClients()).rejects.toThrow();
  // A rejected load must not be kept: the next call asks from page 1 and gets the new answer.
  pages = [{ data: [{ userId: 1 }] }];
  expect(await listLinkClients()).toHaveLength(1);
});
