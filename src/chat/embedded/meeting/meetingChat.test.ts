// @vitest-environment jsdom
import { beforeEach, expect, it, vi } from 'vitest';
import { initTranslations } from '~/i18n/translate';
import type { AssetsChatItem } from '../conversation/AssetsChatItem';
import { buildMeetingChatGuide } from './buildMeetingChatGuide';
import { meetingChatIdentity } from './meetingChatIdentity';
import { loadMeetingChatSession, saveMeetingChatSession } from './meetingChatSession';
import { applyMeetingPromptContext, setMeetingPromptContext } from './meetingPromptContext';
import { summarizeMeetingFilters } from './summarizeMeetingFilters';

const signIn = (userid: string, sessionId = '') => {
  const answers: Record<string, unknown> = { getuserinfo: { userid }, getsessionid: sessionId };
  window.zlobject = {
    shellreq: (command: string) => {
      const answer = answers[(JSON.parse(command) as { operate: string }).operate];
      return typeof answer === 'string' ? answer : JSON.stringify(answer);
    },
  };
};

beforeEach(() => {
  initTranslations('zh-CN');
  localStorage.clear();
  signIn('abc');
});

it.each([
  ['a user', 'abc', 'x', 'user:3:1a47e90b'],
  ['a session', '', 'abc', 'session:3:1a47e90b'],
  ['nobody', '', '', ''],
])('names the conversations of %s without giving him away', (_name, user, session, expected) => {
  signIn(user, session);
  expect(meetingChatIdentity()).toBe(expected);
});

const contextId = '01890a5d-ac96-774b-bcce-b302099a8057';
const item = (position: number): AssetsChatItem => ({
  question: `${position}`,
  answer: '',
  streaming: false,
  error: false,
  taskId: `task ${position}`,
  contextId,
  questionIndex: position,
  uiState: {},
  taskState: 'completed',
  selectedSkillIds: [],
  selectedSkills: [],
});

it('keeps the last fifty rounds of each user and meeting', () => {
  const qas = Array.from({ length: 60 }, (_, position) => item(position + 1));
  expect(saveMeetingChatSession('me', { contextId, recordId: 7, qas }, 'meeting:1')).toBe(true);
  expect(loadMeetingChatSession('me', 'meeting:1')).toEqual({ contextId, recordId: 7, qas: qas.slice(10) });
  expect(loadMeetingChatSession('me', 'meeting:2')).toBeNull();
  expect(saveMeetingChatSession('', { contextId, qas })).toBe(false);
  expect(saveMeetingChatSession('me', { contextId: 'new', qas })).toBe(false);
});

it('lets the longer conversation stay when two pages write', () => {
  const qas = [item(1), item(2)];
  saveMeetingChatSession('me', { contextId, qas: [item(1)] });
  const mine = localStorage.getItem('orvex:meeting-chat-session:v1')!;
  saveMeetingChatSession('me', { contextId, qas });
  const theirs = localStorage.getItem('orvex:meeting-chat-session:v1')!;
  localStorage.setItem('orvex:meeting-chat-session:v1', mine);
  saveMeetingChatSession('me', { contextId, qas: [item(1)] });
  // As if another web view had written it.
  localStorage.setItem('orvex:meeting-chat-session:v1', theirs);
  expect(saveMeetingChatSession('me', { contextId, qas: [item(1)] })).toBe(false);
  expect(loadMeetingChatSession('me')?.qas).toEqual(qas);
});

it.each([
  ['another version', { version: 2, identity: 'me', session: { contextId, qas: [] } }],
  ['another user', { version: 1, identity: 'you', session: { contextId, qas: [] } }],
  ['no conversation', { version: 1, identity: 'me', session: { contextId: '1', qas: [] } }],
])('removes what is kept of %s', (_name, value) => {
  const key = 'orvex:meeting-chat-session:v1';
  localStorage.setItem(key, JSON.stringify(value));
  expect([loadMeetingChatSession('me'), localStorage.getItem(key)]).toEqual([null, null]);
});

it('puts what the meeting screen shows before a question, for half an hour and for its user', () => {
  vi.useFakeTimers({ now: 0 });
  const withdrawOld = setMeetingPromptContext('old');
  const withdraw = setMeetingPromptContext('<meeting>');
  withdrawOld();
  expect(applyMeetingPromptContext(' 要点？ ')).toBe('<meeting>\n要点？');
  signIn('def');
  expect(applyMeetingPromptContext('要点？')).toBe('要点？');
  signIn('abc');
  vi.setSystemTime(30 * 60_000 + 1);
  expect(applyMeetingPromptContext('要点？')).toBe('要点？');
  vi.setSystemTime(0);
  withdraw();
  expect(applyMeetingPromptContext('要点？')).toBe('要点？');
  vi.useRealTimers();
});

const transcript = [['speaker', '<b>text</b>', '0:01']];
const changes = [{ entries: [{ metric: '<i></i>' }, { keyStatement: 'higher' }] }];

it.each([
  [{ scope: 'network' }, 'list-discover', '公开会议', 'discover-pick discover-trend discover-voices'],
  [{ scope: 'uploads' }, 'list-mine', '上传记录', 'records-pick records-questions'],
  [{ detail: true }, 'detail-replay', '正在加载', ''],
  [{ meeting: { permission: 'denied', status: 'live' } }, 'detail-live', '暂无权限', ''],
  [
    { meeting: { status: 'live', transcript } },
    'detail-live',
    '已有字幕',
    'live-recap live-signals questions',
  ],
  [
    { meeting: { status: 'live', content: { minutes: [{ text: 'x' }], transcript } } },
    'detail-live',
    '字幕尚未生成',
    'background questions',
  ],
  [{ meeting: { transcript } }, 'detail-replay', '字幕片段', 'minutes actions'],
  [{ meeting: { changes } }, 'detail-replay', '边际变化', 'changes'],
  [
    { meeting: { content: { minutes: [{ text: ' ' }] } } },
    'detail-replay',
    '暂无纪要和字幕',
    'background questions',
  ],
])('suggests for %j what can be answered', (context, scene, intro, prompts) => {
  const guide = buildMeetingChatGuide(context);
  expect(guide.scene).toBe(scene);
  expect(guide.prompts.map(({ id }) => id).join(' ')).toBe(prompts);
  expect(guide.description).toContain(intro);
});

const catalog = { topics: ['铜', { key: 2, label: '<b>铝</b>' }], properties: [{ key: 'a', label: '铜' }] };

it.each([
  [{}, '最近', '各品种'],
  [
    { filters: { timeMode: 'custom', customStartDate: '2026-01-02', customEndDate: '2026-01-02' } },
    '2026-01-02',
    '各品种',
  ],
  [{ filters: { timeMode: 'custom', customEndDate: '2026-01-02' } }, '截至2026-01-02', '各品种'],
  [{ catalog, keyword: ' 库存 ', filters: { topic: 2, type: 'a' } }, '最近', '铝、铜、库存'],
  [{ catalog, keyword: '铜', scope: 'network', filters: { topic: '铜', type: 'a' } }, '最近', '网络资源、铜'],
])('tells the filters %j in words', (view, range, topic) => {
  expect(summarizeMeetingFilters(view)).toEqual({ range, topic, summary: `${range} · ${topic}` });
});
