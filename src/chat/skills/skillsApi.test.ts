// @vitest-environment jsdom
import { beforeEach, expect, it, vi } from 'vitest';
import { SKILL_CATALOG_UPDATED_EVENT, skillCatalogRevision } from './skillCatalogEvents';
import { normalizeSkillId, normalizeSkillPage } from './skillRecords';
import {
  deleteSkill,
  listCommunitySkills,
  listEnabledSkills,
  shareSkill,
  submitSkillSurvey,
  toggleSkill,
  voteSkillCompetition,
} from './skillsApi';

/**
 * Read by the stubbed shell at each call, so a test can switch the user while a request is under
 * way.
 */
const host = { user: 'me' };
const service = vi.fn<(url: string, init: RequestInit) => Promise<Response>>();
const announced = vi.fn<(change: unknown) => void>();
// Added once for the whole run, which is why announced is reset before each test.
window.addEventListener(SKILL_CATALOG_UPDATED_EVENT, (event) => announced((event as CustomEvent).detail));

/**
 * Makes a new Response for each call, because a body can be read only once.
 */
const answer = (text: string) => service.mockImplementation(async () => new Response(text));
const bodies = () => service.mock.calls.map(([, { body }]) => JSON.parse(String(body)) as unknown);

beforeEach(() => {
  host.user = 'me';
  service.mockReset();
  announced.mockReset();
  vi.stubGlobal('fetch', service);
  vi.stubGlobal('zlobject', {
    shellreq: (command: string) =>
      /getuserinfo/.test(command) ? JSON.stringify({ loginname: host.user }) : '',
  });
});

// Text is kept as it stands, with its leading zeros and outer spaces; only a number is converted.
it.each([
  [12, '12'],
  ['0012', '0012'],
  [' a ', ' a '],
])('takes %j for an id', (value, id) => expect(normalizeSkillId(value)).toBe(id));

// 2 ** 53 is the first whole number past the safe range. The texts are empty, or would change the
// address they are put into.
it.each([0, -1, 1.5, 2 ** 53, '', '  ', '.', '..', 'a/b', 'a?', '#', '\\', 'a\n', null])(
  'takes %j for none',
  (value) => expect(() => normalizeSkillId(value)).toThrow('Invalid skill id'),
);

const list = [{ skillId: '7' }];

// Page 3 was requested, so a reply without numbers counts as page 3 of 3. A page count of 0 is
// raised to 1.
it.each([
  ['a page', { code: 0, data: { data: list, current: 2, pages: 5 } }, { current: 2, pages: 5 }],
  ['a bare list', { data: list }, { current: 3, pages: 3 }],
  ['no pages', { data: list, current: 1, pages: 0 }, { current: 1, pages: 1 }],
])('reads %s', (_name, reply, page) => expect(normalizeSkillPage(reply, 3)).toEqual({ list, ...page }));

// One bad entry refuses the whole list. Code 500 is refused even though its list is well formed.
it.each([
  ['Invalid skill pagination', { data: { data: list, current: 4, pages: 2 } }],
  ['Invalid skill id', { data: [...list, { skillId: '' }] }],
  ['Invalid skill list', { data: [null] }],
  ['Skill request failed', { code: 500, data: list }],
  ['Invalid skill response shape', { code: 0, data: { list } }],
])('refuses a page: %s', (message, reply) => expect(() => normalizeSkillPage(reply)).toThrow(message));

it('keeps every digit of an id, there and back, and tells the page of a confirmed change', async () => {
  // The id is a bare number here, beyond what JSON.parse keeps exactly, so it must be quoted in
  // the text before parsing. The code comes as text and must still count as success.
  answer('{"code":"200","data":{"skillId":198000000000015839,"enabled":true}}');
  await toggleSkill({ skillId: '198000000000015839', enabled: true });
  expect(bodies()).toEqual([{ skillId: '198000000000015839', enabled: true }]);
  // Matched in part, since the change also carries the account's scope.
  expect(announced).toHaveBeenCalledExactlyOnceWith(
    expect.objectContaining({ skillId: '198000000000015839', enabled: true }),
  );
});

const enable = () => toggleSkill({ skillId: '7', enabled: true });
const survey = { taskId: 't', contextId: 'c', star: 2 };

// Each row has the expected error, the write and the reply. Most of these replies carry code 0, so
// the code alone must not count as a confirmation: the id, the state or the nested success flag
// can still contradict it.
it.each<[string, () => Promise<unknown>, string]>([
  ['Skill confirmation state does not match', enable, '{"code":0,"data":{"skillId":7,"enabled":false}}'],
  ['Skill confirmation id does not match', enable, '{"code":0,"data":{"skillId":8}}'],
  ['Skill write was not confirmed', enable, '{"data":{}}'],
  ['Skill request failed', () => deleteSkill('7'), '{"code":0,"data":{"success":false}}'],
  [
    'Competition vote target does not match',
    () => voteSkillCompetition('7'),
    '{"code":0,"data":{"isVoted":false}}',
  ],
  ['Invalid skill id', () => shareSkill('7'), '{"code":0}'],
])('believes no other reply: %s', async (message, write, reply) => {
  answer(reply);
  await expect(write()).rejects.toThrow(message);
  // An announcement would make other readers drop what they have, so a refused write must stay
  // silent.
  expect(announced).not.toHaveBeenCalled();
});

// Each row spoils one field of a valid survey. 'Invalid skill' is only the part that the messages
// share, and the service must not be called at all.
it.each([{ star: 0 }, { star: 4.5 }, { content: 'x'.repeat(301) }, { taskId: '' }])(
  'sends no survey with %j',
  async (fault) => {
    await expect(submitSkillSurvey({ ...survey, ...fault })).rejects.toThrow('Invalid skill');
    expect(service).not.toHaveBeenCalled();
  },
);

// The id may be the data itself or a field in it, and a numeric one comes out as text.
it.each([
  ['{"code":0,"data":"s1"}', 's1'],
  ['{"code":0,"data":{"shareId":99}}', '99'],
])('finds the id of a share in %s', async (reply, id) => {
  answer(reply);
  await expect(shareSkill('7')).resolves.toMatchObject({ data: { id } });
});

it('delivers no list that a change has overtaken, and no reply to another user', async () => {
  answer('{"code":0,"data":[]}');
  let reply: (response: Response) => void = () => undefined;
  // Takes precedence over the general answer for one call only, so the list read hangs while the
  // write after it is answered at once.
  service.mockReturnValueOnce(new Promise((resolve) => (reply = resolve)));
  const read = listCommunitySkills({ keyword: 'x' });
  const before = skillCatalogRevision();
  // A confirmed write raises the revision by one while the read still waits; the read's late reply
  // must then be rejected, though it is well formed.
  await enable();
  expect(skillCatalogRevision()).toBe(before + 1);
  reply(new Response('{"data":[]}'));
  await expect(read).rejects.toMatchObject({ name: 'AbortError' });

  const write = deleteSkill('7');
  // The user changes after the call and before its result is awaited. The single announcement
  // counted below is the one from enable.
  host.user = 'you';
  await expect(write).rejects.toMatchObject({ name: 'AbortError' });
  expect(announced).toHaveBeenCalledOnce();
});

it('fills all groups of switched-on skills', async () => {
  // Here community stands for unlockedCommunity, created is null and two groups are absent; the
  // last three must all come out as empty lists.
  answer('{"code":0,"data":{"community":{"data":[{"skillId":7}]},"created":null}}');
  const { data } = await listEnabledSkills();
  expect(data.unlockedCommunity.data).toEqual([{ skillId: '7' }]);
  expect([data.created, data.unlocked, data.unlockedInternal].flatMap((group) => group.data)).toEqual([]);
});
