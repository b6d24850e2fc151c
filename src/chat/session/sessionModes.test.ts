// @vitest-environment jsdom
import { beforeEach, expect, it } from 'vitest';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { appStore } from '~/chat/engine/store/store';
import { getSessionModeOfComposer, getSessionModeOfQuestion } from './sessionModes';
import { startNewSession, switchSessionMode } from './startNewSession';

const research = { skillId: '深度研究' };

it.each([
  ['REASON', { chatMode: '0', selectedSkillIds: ['深度研究'] }],
  ['REASON', { chatMode: '12', selectedSkillMetas: [research] }],
  ['FACTCHECK', { chatMode: '3', activeSubAgent: 'meeting' }],
  ['AGENT', { chatMode: '12' }],
  ['AGENT', { chatMode: '0', question: '使用「财报速读」技能：\n分析茅台' }],
  ['AGENT', { question: 'Help me edit the "Digest" skill: shorter' }],
  ['DEFAULT', { question: '{技能：财报速读}分析茅台' }],
  ['DEFAULT', undefined],
])('tells %s by the question %j', (mode, item) => expect(getSessionModeOfQuestion(item)).toBe(mode));

it.each([
  ['CREATE_SKILL', { chatMode: '2', editingSkill: { skillId: '1' } }],
  ['DEFAULT', { chatMode: '0', editingSkill: { skillId: '' } }],
  ['AGENT', { chatMode: '0', selectedSkills: [research] }],
])('tells %s by the composer %j', (mode, state) => expect(getSessionModeOfComposer(state)).toBe(mode));

const read = () => appStore.getState().a2a;

beforeEach(() => {
  startNewSession({ targetChatMode: '12' });
  appStore.dispatch(a2aActions.appendQAItem({ question: '茅台' }));
  appStore.dispatch(a2aActions.setSessionMode('AGENT'));
});

it.each([
  ['REASON', '12', true, [0, null, '12']],
  ['DEFAULT', '0', false, [1, 'DEFAULT', '0']],
] as const)('switches to %s: another conversation %s', (targetSessionMode, targetChatMode, isNew, result) => {
  const { contextId } = read();
  expect(switchSessionMode({ targetSessionMode, targetChatMode })).toBe(isNew);
  const { qaList, sessionMode, orvexConfigs } = read();
  expect([qaList.length, sessionMode, orvexConfigs.chatMode]).toEqual(result);
  expect(read().contextId !== contextId).toBe(isNew);
});

it('keeps a remake in agent mode, in its own conversation only', () => {
  startNewSession({ targetChatMode: '12', pendingPrompt: '改一下', entrySource: 'link-remake' });
  switchSessionMode({ targetSessionMode: 'DEFAULT', targetChatMode: '0' });
  expect(read().orvexConfigs.chatMode).toBe('12');
  startNewSession();
  expect(read().orvexConfigs).toMatchObject({ chatMode: '0', composerModeLock: null });
});
