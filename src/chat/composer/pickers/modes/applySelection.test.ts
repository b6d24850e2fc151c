// @vitest-environment jsdom
import { beforeEach, expect, it, vi } from 'vitest';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { pelmoQAconfig } from '~/chat/engine/protocol/builtInAgent';
import { appStore } from '~/chat/engine/store/store';
import { initTranslations } from '~/i18n/translate';
import { applySelection, type ComposerSelection } from './applySelection';

const { dispatch, getState } = appStore;
const composer = () => {
  const { orvexConfigs, selectedSkills, activeSubAgent, qaContextInfo } = getState().a2a;
  return {
    mode: orvexConfigs.chatMode,
    skills: selectedSkills.map(({ skillId }) => skillId),
    expert: activeSubAgent,
    agent: qaContextInfo.expertMeta?.canonicalName,
  };
};
const skill = (skillId: string): ComposerSelection => ({ kind: 'skill', skill: { skillId } });
const expert: ComposerSelection = { kind: 'expert', expert: { canonicalName: 'macro', name: 'Macro' } };
const assistant: ComposerSelection = { kind: 'expert', expert: { isOrvexDefault: true } };
const mode = (value: string): ComposerSelection => ({ kind: 'mode', mode: value });
const builtIn = { expert: null, agent: undefined };
const macro = { expert: 'macro', agent: 'macro' };

beforeEach(() => {
  // The message box is focused a moment later, when the page of these tests may be gone.
  vi.useFakeTimers();
  initTranslations('en-US');
  dispatch(a2aActions.clearChatDoc());
  dispatch(a2aActions.setQaContextInfo(pelmoQAconfig));
  dispatch(a2aActions.setSelectedSkills([]));
  dispatch(a2aActions.setOrvexConfigs({ chatMode: '0' }));
});

it.each([
  ['a skill needs the agent', [skill('a'), skill('b')], { mode: '12', skills: ['a', 'b'], ...builtIn }],
  [
    'the second time it goes',
    [skill('a'), skill('b'), skill('a')],
    { mode: '12', skills: ['b'], ...builtIn },
  ],
  ['deep research keeps its skills', [mode('2'), skill('a')], { mode: '2', skills: ['a'], ...builtIn }],
  ['an expert takes no skills', [skill('a'), expert], { mode: '12', skills: [], ...macro }],
  ['the assistant keeps them', [expert, skill('a'), assistant], { mode: '12', skills: ['a'], ...builtIn }],
  ['agent mode keeps the expert', [expert, mode('12')], { mode: '12', skills: [], ...macro }],
  ['quick answers need nobody', [skill('a'), expert, mode('0')], { mode: '0', skills: [], ...builtIn }],
])('%s', (_name, selections, expected) => {
  for (const selection of selections) expect(applySelection(selection, {})).toBe(true);
  expect(composer()).toEqual(expected);
});

it('leaves a fixed expert for a skill from the sheet alone, and never an advisor', () => {
  applySelection(expert, {});
  const bounds = { lockedExpertLabel: 'Macro' };
  expect([mode('0'), assistant].map((one) => applySelection(one, bounds))).toEqual([false, false]);
  applySelection(skill('a'), { ...bounds, isTyped: true });
  expect(composer()).toEqual({ mode: '12', skills: ['a'], ...macro });
  applySelection(skill('b'), bounds);
  expect(composer()).toEqual({ mode: '12', skills: ['a', 'b'], ...builtIn });

  const personalAssistant = { relationshipId: '1', digitalHumanId: '2', displayName: 'Chen' };
  dispatch(a2aActions.setQaContextInfo({ ...pelmoQAconfig, personalAssistant }));
  applySelection(skill('c'), bounds);
  expect(getState().a2a.qaContextInfo.personalAssistant).toEqual(personalAssistant);
});

it('lets no expert take over files', () => {
  dispatch(a2aActions.setChatDoc({ init: true, files: [{ fileId: 'f1' }] }));
  expect(applySelection(expert, {})).toBe(false);
  expect(composer()).toMatchObject(builtIn);
});

it('adds to what was chosen before when it is typed, also within a conversation', () => {
  dispatch(a2aActions.appendQAItem({ question: '?' }));
  dispatch(a2aActions.setSessionMode('DEFAULT'));
  for (const selection of [skill('a'), expert, skill('b')]) applySelection(selection, { isTyped: true });
  expect(composer()).toEqual({ mode: '12', skills: ['a', 'b'], ...macro });
  // The sheet marks the mode of the conversation.
  expect(getState().a2a.sessionMode).toBe('AGENT');
});
