/*
 * Runs the link services through a real local server and HTTP requests. The tests share that
 * server and its state, so each begins with a reset and a sign-in as the advisor. One test follows
 * the feed from page to page and deletes a visit, and the other shares a creative and opens it as
 * a stranger would.
 */
import { afterAll, beforeEach, expect, it } from 'vitest';
import { startLocalWorld } from '../../server';
import { readPhone } from '../../world';

/**
 * Port 0 lets the system pick a free one, which is why the origin is built afterwards from
 * world.port.
 */
const world = await startLocalWorld({ port: 0, dist: 'no-such-folder' });
const origin = `http://localhost:${world.port}`;
const LINK = '/aggregation/upstream/api/v0/link';

/** What any of the replies below holds. */
interface Answer {
  data: { creativeId: number; activityVersion: string }[];
  hasMore: boolean;
  visitConsumed: number;
  shareToken: string;
  digitalHuman: { displayName: string };
  creative: { contentUrl: string };
}

/**
 * Sends a POST when there is a body and a GET otherwise; the empty object counts as a body, which
 * the reset relies on.
 */
async function ask(path: string, body?: unknown, headers = {}): Promise<{ code: number; data: Answer }> {
  // The session is read anew for each request, so it follows the user set in beforeEach. Local
  // routes and previews go without one, which also shows that they need none.
  const session: Record<string, string> =
    path.startsWith('/local') || path.includes('/p/scene/') ? {} : { zoltsessionid: readPhone().sessionId };
  const reply = await fetch(origin + path, {
    method: body ? 'POST' : 'GET',
    headers: { 'content-type': 'application/json', ...session, ...headers },
    body: body ? JSON.stringify(body) : undefined,
  });
  const text = await reply.text();
  // An empty reply becomes an empty object, as JSON.parse would throw on empty text.
  return (text ? JSON.parse(text) : {}) as { code: number; data: Answer };
}

beforeEach(async () => {
  // The reset has to come first, or it could undo the choice of user.
  await ask('/local/reset', {});
  await ask('/local/user', { id: 'chen.hao' });
});
afterAll(() => world.close());

it('turns the pages of a feed, and deletes only the visit that was seen', async () => {
  await ask('/local/link', { visits: 25 });
  const feed = (page: number, visits: number) =>
    ask(
      `${LINK}/customer-activities?relationshipId=71&current=${page}&pageSize=20&visitConsumed=${visits}&conversationConsumed=0`,
    );
  const first = (await feed(1, 0)).data;
  // Passes on what the first page says was consumed; page 2 with zeros would be refused. Of 25
  // visits, 20 are on the first page and 5 remain.
  const second = (await feed(2, first.visitConsumed)).data;
  expect([first.data.length, first.hasMore, second.data.length, second.hasMore]).toEqual([
    20,
    true,
    5,
    false,
  ]);
  const { creativeId, activityVersion } = first.data[0];
  // The ids are sent as text because the service compares them with text.
  const visit = { relationshipId: '71', activityType: 'VISIT', creativeId: `${creativeId}`, activityVersion };
  const remove = async (values = {}) =>
    (await ask(`${LINK}/customer-activities/delete`, { ...visit, ...values })).code;
  // The awaits run one after another: a wrong version deletes nothing, the right one deletes the
  // visit, and the third request no longer finds it.
  expect([await remove({ activityVersion: 'old' }), await remove(), await remove()]).toEqual([409, 0, 409]);
});

it('makes one share for one key, which strangers may open', async () => {
  const share = () =>
    ask(
      `${LINK}/creative-market/shares`,
      { creativeId: '903', digitalHumanId: '5001', active: true },
      { 'idempotency-key': 'key-0001' },
    );
  const { shareToken } = (await share()).data;
  // The second call carries the same idempotency key, so it must give back the first share's
  // token.
  expect((await share()).data.shareToken).toBe(shareToken);
  const { data } = await ask(`${LINK}/creative-market/shares/p/scene/${shareToken}/preview`);
  expect(data.digitalHuman.displayName).toBe('陈昊');
  // contentUrl is a path on this server, fetched here with no session header.
  expect(await (await fetch(origin + data.creative.contentUrl)).text()).toContain('<canvas');
});
