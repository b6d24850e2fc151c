// @vitest-environment jsdom
import { expect, it } from 'vitest';
import { appStore } from '~/chat/engine/store/store';
import { skillTaps } from '~/chat/session/skillTaps';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { registerSheetBodies } from '~/ui/sheet/sheetBodies';
import { stepSheets } from '../sheets';
import { type TestComponent, testAnswer } from '../testAnswer';

const { draw, find, page, press, texts, until } = testAnswer();

const nothing = () => undefined;
/**
 * The skill handlers are the real ones, so taps reach the app store; the two topic handlers do
 * nothing. Cases draw the same answer with and without these events to show that the buttons
 * depend on them.
 */
const asking = {
  events: {
    'A2A.ToolCall': { ...skillTaps, onTopicExpoundExecute: nothing, onTopicExpoundModify: nothing },
  },
};

// One call is drawn three times: running, completed with a record, and completed with text.
it('opens a result once the call has one, and follows it', async () => {
  registerSheetBodies(stepSheets);
  const call = { name: 'fin_ner', argsDisplay: 'names', status: 'running' };
  await draw([['ToolCall', call]]);
  expect(texts('.tool-info > *')).toEqual(['Financial NER', 'names']);
  expect(find('.tool-status')?.classList).toContain('status-running');
  // While the call runs without a result, the card can't be tapped.
  expect(find('.tool-card.clickable')).toBeNull();

  await draw([['ToolCall', { ...call, status: 'completed', result: { summary: 1 } }]]);
  await press('.tool-card.clickable');
  const sheet = () => document.querySelector('.orvex-h5-sheet')?.textContent;
  // The record has no text to show here, so the arguments 'names' stand below the title.
  await until(() => expect(sheet()).toBe('Financial NERnames'));
  // There is no second tap: the sheet that is already open has to take over the new result.
  await draw([['ToolCall', { ...call, status: 'completed', result: 'found' }]]);
  await until(() => expect(sheet()).toBe('Financial NERfound'));
});

it('shows a plan in the words of any agent', async () => {
  // The first two words are known in English and Chinese. 'soon' is not, so it falls back to
  // pending, and the missing content becomes a dash.
  const todos = [{ content: 'a', status: 'Doing' }, { content: 'b', status: '完成' }, { status: 'soon' }];
  await draw([['ToolCall', { name: 'write_todos', args: { todos } }]]);
  expect(texts('.tool-todo-item')).toEqual(['aIn Progress', 'bDone', '-Pending']);
  // Only `endTime` is added. That is enough for the call to count as completed, which turns all
  // three entries to 'Done'.
  await draw([['ToolCall', { name: 'write_todos', args: { todos }, endTime: '2026-08-13T14:30:59Z' }]]);
  expect(texts('.tool-todo-item-status')).toEqual(['Done', 'Done', 'Done']);
});

it('asks back, and offers the skill that was just stored', async () => {
  // The id differs with the outcome, so the failed and the successful call are two different
  // steps.
  const stored = (success: boolean) => ({
    name: 'upload_skill',
    id: String(success),
    result: { success, skill_id: 's1', skill_name_en: 'Brief' },
  });
  // The number is no question and gets no row, yet the third entry keeps its place in the count
  // and is shown as '3.'.
  const questions = ['How long?', 2, { question: 'How much?' }];
  const ask = (name: string): TestComponent => ['ToolCall', { name, args: { questions } }];
  await draw([['ToolCall', stored(false)], ask('skill_clarify_tool')]);
  expect(texts('.clarify-question-item')).toEqual(['1. How long?', '3. How much?']);
  // A skill that failed to be stored isn't offered.
  expect(find('.tool-try-skill-btn')).toBeNull();

  const answer: TestComponent[] = [['ToolCall', stored(true)], ask('skill_clarify_tool')];
  // In a shared answer neither the questions nor the banner appear.
  await draw([...answer, ['MessagePublishSkillBanner', {}]], { _isShareFlag: true });
  expect(texts('.clarify-question-item, .message-publish-skill-banner')).toEqual([]);
  await draw(answer);
  // The skill is stored now, but without handlers there is still no button.
  expect(find('.tool-try-skill-btn')).toBeNull();
  await draw(answer, asking);
  // Kept to compare: a tap must leave the conversation alone while an answer loads, and start
  // another one afterwards.
  const { contextId } = appStore.getState().a2a;
  // Another answer is on its way.
  appStore.dispatch(a2aActions.appendQAItem({ question: 'Wait', loading: true }));
  await press('.tool-try-skill-btn');
  // Lets work that the tap may have queued run first; otherwise the next check could pass too
  // early.
  await new Promise((resolve) => setTimeout(resolve));
  expect(appStore.getState().a2a.contextId).toBe(contextId);
  // Without the loading answer the same tap goes through: it selects the skill and changes the
  // conversation.
  appStore.dispatch(a2aActions.clearQAList());
  await press('.tool-try-skill-btn');
  await until(() => expect(appStore.getState().a2a.selectedSkills[0]?.skillId).toBe('s1'));
  expect(appStore.getState().a2a.contextId).not.toBe(contextId);
});

it('sends the question of a recommended skill, one at a time', async () => {
  // The English name is empty, so the card is expected to show the Chinese one.
  const skill = { skillId: 's2', nameCn: '速读', nameEn: '', task: 'Read it' };
  const recommended: TestComponent = ['ToolCall', { name: 'detect_skill', result: [skill] }];
  await draw([recommended]);
  // Without events the recommendation is drawn but can't be sent.
  expect(find('.DetectSkill-card-btn')).toBeNull();
  await draw([recommended], asking);
  expect(find('.DetectSkill-card-name')?.textContent).toBe('速读');
  const questions = () => appStore.getState().a2a.qaList.map(({ question }) => question);
  await press('.DetectSkill-card-btn');
  expect(questions()).toEqual(['Read it']);
  // Once its question is in the list, the button is disabled, so a second one can't follow at
  // once.
  expect(find('.DetectSkill-card-btn')).toHaveProperty('ariaDisabled', 'true');
});

it.each([
  ['the report is being written', 'C0006', [], 'Generating final report'],
  ['it is there', 'C0006', [{ title: 'Report' }], ''],
  ['a code without a text', 'C9999', [{ title: 'Report' }], 'C9999'],
])('announces what the agent does: %s', async (_name, code, results, text) => {
  // The report stands beside the label because its results matter: the same code is announced
  // while they are empty and silent once there is one.
  await draw([
    ['DeepResearchReport', { results }],
    ['ToolCall', { name: 'label', result: { code } }],
  ]);
  // A missing element counts as empty text, so the silent case may draw no paragraph at all.
  expect(find('.tool-switch-mode')?.textContent ?? '').toBe(text);
  expect(page.textContent).not.toContain('could not be loaded');
});
