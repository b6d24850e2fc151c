// @vitest-environment jsdom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import {
  bindPersonalAssistantConversation,
  checkConsultation,
  hidePersonalAssistant,
  listPersonalAssistants,
} from './personalAssistantApi';
import { hasPersonalAssistantsFlag } from './personalAssistantsPresence';

let answers: Record<string, () => unknown> = {};
const asked: string[] = [];

beforeEach(() => {
  asked.length = 0;
  answers = { status: () => ({ linkStatus: 1 }), 'hide-assistant': () => true, add: () => null };
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
  window.zlobject = { shellreq: () => JSON.stringify({ userid: '7', loginname: 'ann' }) };
  vi.stubGlobal('fetch', async (address: string) => {
    const name = address.split('/').pop()!;
    asked.push(name);
    const data = answers[name]?.();
    return data instanceof Response ? data : Response.json({ code: 0, data });
  });
});
afterEach(async () => {
  await hidePersonalAssistant('1');
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
  delete window.zlobject;
  localStorage.clear();
});

const row = (relationshipId: number, more = {}) => ({
  relationshipId,
  digitalHumanId: 5,
  displayName: '陈',
  conversations: [{ a2aRecordId: ' c ' }, {}],
  ...more,
});
const listed = (rows: unknown) => ({ ...answers, 'personal-assistants': () => rows });

it('keeps who stayed the same, and the list with its flag when the service sends none', async () => {
  answers = listed({ list: [row(71), row(72), row(73, { displayName: '' })] });
  const before = await listPersonalAssistants();
  expect(before).toMatchObject([{ conversations: [{ contextId: 'c' }] }, { relationshipId: '72' }]);
  expect(await listPersonalAssistants({ force: true })).toBe(before);
  answers = listed([row(71), row(72, { remarkName: '老陈' })]);
  const after = await listPersonalAssistants({ force: true });
  expect([after[0] === before[0], after[1] === before[1]]).toEqual([true, false]);
  expect(after[1].consultationName).toBe('');

  answers = listed({ total: 0 });
  expect(await listPersonalAssistants({ force: true })).toEqual([]);
  expect(hasPersonalAssistantsFlag()).toBe(true);
  answers = { ...answers, status: () => 'not_activated' };
  await listPersonalAssistants({ force: true });
  expect(hasPersonalAssistantsFlag()).toBe(false);
});

it.each([
  ['in a reply', () => Response.json({ code: '11018', data: null }), { code: 11018 }],
  ['in an error', () => Response.json({ code: 11018 }, { status: 403 }), { code: 11018 }],
  ['by anything but true', () => null, { code: 'unreadable' }],
])('knows an ended consultation from a failed question: %s', async (_name, answer, failure) => {
  answers.check = answer;
  await expect(checkConsultation('71')).rejects.toMatchObject(failure);
});

const assistant = { relationshipId: '71', digitalHumanId: '5', displayName: '陈' };
const talk = { contextId: 'c', taskId: 't', title: 'T', question: 'Q' };

it.each([
  ['after two failures', 2, () => true, 3],
  ['never after four', 9, () => true, 4],
  ['not once its reader has gone', 9, () => asked.length < 2, 1],
])('files a conversation: %s', async (_name, failures, isCurrent, sent) => {
  let left = failures;
  answers['context-bindings'] = () => (left-- > 0 ? {} : { bindingId: 9 });
  const binding = bindPersonalAssistantConversation({ assistant, ...talk, isCurrent });
  if (failures === 2) expect(await binding).toEqual({ bindingId: '9', title: 'T' });
  else await expect(binding).rejects.toThrow('Missing binding ID');
  expect(asked.filter((name) => name === 'context-bindings')).toHaveLength(sent);
});
