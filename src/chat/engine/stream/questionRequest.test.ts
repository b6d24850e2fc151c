// @vitest-environment jsdom
import { expect, it } from 'vitest';
import type { A2AState } from '../store/A2AState';
import { a2aActions, createA2ASlice } from '../store/a2aSlice';
import type { QAItem } from '../conversation/QAItem';
import { getMessageType, messageStreamParams, taskMapping } from './questionRequest';

const reduce = createA2ASlice();

/** What the last of these questions sends. */
function requestOf(questions: Partial<QAItem>[], change: Partial<A2AState> = {}) {
  let state = reduce(undefined, { type: 'start' });
  for (const question of questions) state = reduce(state, a2aActions.appendQAItem(question));
  state = { ...state, ...change };
  const item = state.qaList[state.qaList.length - 1];
  const params = messageStreamParams(item, state);
  const metadata = params.message.parts[1].data;
  return { state, item, params, metadata, mapping: taskMapping(item, state).mappings[0] };
}

const otherAgent = { businessCode: 500, agentId: 'a', config: { url: '/a' } };

it.each<[string, Partial<QAItem>, Partial<A2AState>, object, string[], number]>([
  ['quick', { chatMode: '0', selectedSkillIds: ['s'] }, {}, { chatMode: '0' }, [], 0],
  ['deep research', { chatMode: '2' }, {}, { chatMode: '2' }, ['zolt_deep_research'], 2],
  [
    'deep research with a skill',
    { chatMode: '2', selectedSkillIds: ['s', '深度思考'] },
    {},
    { chatMode: '12', originalChatMode: '2', selectedSkillIds: ['s', '深度思考'] },
    ['s', 'zolt_deep_reasoning'],
    12,
  ],
  [
    'the agent mode of another business',
    { chatMode: '12' },
    { qaContextInfo: otherAgent },
    { chatMode: '0', originalChatMode: '12' },
    [],
    0,
  ],
])('tells the agent the mode of a question: %s', (_name, question, change, expected, skills, taskType) => {
  const { params, metadata, mapping } = requestOf([question], change);
  expect(metadata).toMatchObject(expected);
  expect(params.metadata.activatedSkills).toEqual(skills);
  expect(mapping.taskType).toBe(taskType);
});

it('leaves out what a plain question does not have', () => {
  const { metadata, params } = requestOf([{ question: 'How?', chatMode: '0', switchMode: 'auto' }]);
  expect(Object.keys(metadata ?? {}).filter((name) => metadata?.[name] !== undefined)).toEqual([
    'channel',
    'chatMode',
    'switchMode',
    'selectedSkillIds',
    'index',
    'questionIndex',
    'itemContextId',
    'timezone',
  ]);
  expect(params).not.toHaveProperty('configuration');
});

it('says in each question that the conversation creates a skill, as long as the agent answers', () => {
  const first: Partial<QAItem> = { chatMode: '12', sessionMode: 'CREATE_SKILL' };
  const modeOf = (...questions: Partial<QAItem>[]) => requestOf(questions).metadata?.sessionMode;
  expect(modeOf(first)).toBe('CREATE_SKILL');
  expect(modeOf(first, { chatMode: '12' })).toBe('CREATE_SKILL');
  expect(modeOf(first, { chatMode: '0' })).toBeUndefined();
});

it('refers to the questions before, never to itself', () => {
  const { params, state } = requestOf([{ chatMode: '0' }, { chatMode: '0' }], {
    referenceTaskIds: ['wrong'],
  });
  expect(params.message.referenceTaskIds).toEqual([state.qaList[0].taskId]);
});

it('announces the end of deep research, named without its tag', () => {
  const state = { alertUrl: 'https://alert.example', contextInfo: { title: '[Research] Solar' } };
  const { configuration } = requestOf([{ chatMode: '2' }], state).params;
  const query = new URLSearchParams(configuration?.pushNotification?.url.split('?')[1]);
  expect(query.get('alert.content')).toBe('会话：”Solar”任务完成');
  expect(requestOf([{ chatMode: '2' }]).params.configuration).toEqual({ acceptedOutputModes: ['text'] });
  const question = '{股票：宁德时代|300750.SZ}{技能：深度研究}前景如何';
  const { pushNotification } = requestOf([{ chatMode: '2', question }], { ...state, contextInfo: {} }).params
    .configuration!;
  expect(new URLSearchParams(pushNotification?.url.split('?')[1]).get('alert.content')).toBe(
    '会话：”宁德时代前景如何”任务完成',
  );
});

const endingWith = (name: string, chatMode = '2') => ({
  chatMode,
  uiState: { children: [{ id: 'x', componentName: 'A2A.ToolCall', properties: { name } }] },
});

it.each([
  [undefined, undefined],
  [endingWith('clarify_tool'), 'resume'],
  [endingWith('clarify_tool', '0'), undefined],
  [endingWith('topic_expound_tool'), 'approve_plan'],
  [endingWith('data_search_tool'), undefined],
  [{ chatMode: '2', uiState: {} }, undefined],
  [{ ...endingWith('clarify_tool', '12'), selectedSkillIds: ['深度研究'] }, 'resume'],
])('takes the question after %j for %s', (previous, type) => {
  expect(getMessageType(previous, { chatMode: '2' })).toBe(type);
});
