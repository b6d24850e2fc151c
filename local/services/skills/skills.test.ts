/*
 * Starts the local world on a port that the system picks and checks over http who can see, open
 * and delete a skill. The state is reset before each test, and the helper reads the phone's
 * session anew for each request, so that a post to /local/user can change who is asking.
 */
import { afterAll, beforeEach, expect, it } from 'vitest';
import { startLocalWorld } from '../../server';
import { readPhone } from '../../world';

const world = await startLocalWorld({ port: 0, dist: 'no-such-folder' });
afterAll(() => world.close());

/**
 * A body, even an empty one, makes the request a POST. The answer stays text because JSON.parse
 * would round ids of 18 digits.
 */
async function call(path: string, body?: object): Promise<{ status: number; text: string }> {
  const response = await fetch(`http://localhost:${world.port}${path}`, {
    method: body ? 'POST' : 'GET',
    headers: { 'content-type': 'application/json', zoltsessionid: readPhone().sessionId },
    body: body && JSON.stringify(body),
  });
  return { status: response.status, text: await response.text() };
}

/**
 * Parsing does no harm here, since only the small total is read.
 */
const countOf = (text: string) => (JSON.parse(text) as { data: { total: number } }).data.total;

beforeEach(() => call('/local/reset', {}));

it('keeps the skills of each user apart, and lets only their maker delete them', async () => {
  // The id is cut out of the raw text and sent back as a string, the only form in which the routes
  // take it from a body.
  const [own] = /198000000000000000/.exec((await call('/api/skills/my-skills', {})).text) ?? [];
  const skill = { skillId: own };
  const { text } = await call('/api/my-skill/share', skill);
  const [shareId] = /\d{18}/.exec(text)!;

  await call('/local/user', { id: 'chen.hao' });
  expect(countOf((await call('/api/skills/my-skills', {})).text)).toBe(0);
  expect(countOf((await call('/api/skills/community-skills', {})).text)).toBe(120);
  // For this user the skill can't be found at all, hence 404; 403 is for a skill that he can find
  // but hasn't made.
  expect((await call('/api/skills/delete', skill)).status).toBe(404);
  // Whoever was given the link finds the skill by it.
  expect((await call(`/api/skills/enabled/${shareId}`)).text).toContain(`"skillId":${shareId},`);

  await call('/local/user', { id: 'lin.yue' });
  // The same request goes through once the maker is back.
  expect((await call('/api/skills/delete', skill)).status).toBe(200);
  expect(countOf((await call('/api/skills/my-skills', {})).text)).toBe(2);
});
