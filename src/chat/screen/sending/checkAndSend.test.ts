// @vitest-environment jsdom
import { afterEach, beforeAll, beforeEach, expect, it, vi } from 'vitest';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import type { ChatDoc } from '~/chat/engine/conversation/ChatAttachment';
import { appStore } from '~/chat/engine/store/store';
import { initTranslations } from '~/i18n/translate';
import { startNewSession } from '~/chat/session/startNewSession';
import { checkAndSend } from './checkAndSend';

const { dispatch } = appStore;
const read = () => appStore.getState().a2a;
const questions = () => read().qaList.map(({ question }) => question);
const page = { isNewHome: true, boxName: 'orvex', isReady: true, personKey: '', person: null };
const send = (question: string) => checkAndSend({ question }, () => page);

/** What each service was sent, and what happens before it answers. */
let sent: { name: string; body: Record<string, unknown> }[] = [];
let onBalance: () => unknown = () => undefined;
let registrations: (number | 'lost')[] = [];

beforeAll(() => initTranslations('zh-CN'));
beforeEach(() => {
  sent = [];
  onBalance = () => undefined;
  registrations = [];
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
  vi.spyOn(console, 'log').mockImplementation(() => undefined);
  vi.stubGlobal('fetch', async (url: string, { body }: RequestInit) => {
    const name = url.split('/').pop() ?? '';
    sent.push({ name, body: body ? JSON.parse(String(body)) : {} });
    if (name === 'type-summary') await onBalance();
    const code = name === 'context' ? (registrations.shift() ?? 200) : 200;
    if (code === 'lost') throw new TypeError('Failed to fetch');
    return new Response(JSON.stringify({ code, data: { totalBalance: 50, id: 9 } }));
  });
  startNewSession();
});
afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

it('sends one question for two taps', async () => {
  expect(await Promise.all([send('茅台'), send('茅台')])).toEqual([true, false]);
  expect(questions()).toEqual(['茅台']);
  expect(await send('五粮液')).toBe(false);
});

it.each([
  ['the conversation', () => startNewSession()],
  ['the partner', () => dispatch(a2aActions.setActiveSubAgent('meeting'))],
])('gives a question up when %s changes while it is checked', async (_name, change) => {
  onBalance = change;
  expect(await send('茅台')).toBe(false);
  expect(questions()).toEqual([]);
  onBalance = () => undefined;
  expect(await send('五粮液')).toBe(true);
});

const skill = { skillId: '1', nameCn: '财报速读', nameEn: 'Digest' };
const stock = { code: '600519.SH', name: '贵州茅台' };

it.each([
  ['securities, then skills', [stock], [skill], null, '{股票：贵州茅台|600519.SH}{技能：财报速读}怎么样'],
  ['the skill that is edited', [], [], skill, '帮我修改「财报速读」技能：怎么样'],
  ['nothing', [], [], null, '怎么样'],
])('puts %s before the question', async (_name, securities, skills, editingSkill, text) => {
  dispatch(a2aActions.setOrvexConfigs({ chatMode: '12' }));
  dispatch(a2aActions.setSelectedSkills(skills));
  dispatch(a2aActions.setEditingSkill(editingSkill));
  dispatch(a2aActions.setSelectedSecurities(securities));
  await send('怎么样');
  expect(questions()).toEqual([text]);
  expect(read().selectedSecurities).toEqual([]);
});

it('says once what is edited when the composer was filled with it', async () => {
  dispatch(a2aActions.setOrvexConfigs({ chatMode: '12' }));
  dispatch(a2aActions.setEditingSkill(skill));
  await send('帮我修改「财报速读」技能：短一点');
  expect(questions()).toEqual(['帮我修改「财报速读」技能：短一点']);
});

it.each([
  [{ fileId: 'f', fileExt: 'PDF', fileName: 'a.pdf' }, 0],
  // The agent takes these over first.
  [{ fileId: 'f', fileExt: 'PDF', fileName: 'a.pdf', uploadTransport: 'aggregation' }, 1],
])('takes the file %j along and leaves %i in the composer', async (file, left) => {
  const chatDoc: ChatDoc = { init: true, file, files: [file], loading: false, error: false, fulfilled: true };
  dispatch(a2aActions.setChatDoc(chatDoc));
  await send('总结一下');
  const [item] = read().qaList;
  expect(item).toMatchObject({
    files: [file],
    questionType: '7',
    fileIds: [{ fileId: 'f', fileType: 'pdf' }],
  });
  expect(read().chatDoc.files).toHaveLength(left);
});

it.each([[[500]], [['lost' as const]]])('registers a new conversation again after %j', async (answers) => {
  registrations = answers;
  await send('茅台');
  await vi.waitFor(() => expect(read().contextInfo).toMatchObject({ id: 9, title: '茅台' }));
  expect(sent.filter(({ name }) => name === 'context').map(({ body }) => body.contextId)).toEqual([
    read().contextId,
    read().contextId,
  ]);
});
