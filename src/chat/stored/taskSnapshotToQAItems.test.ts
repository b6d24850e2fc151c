// @vitest-environment jsdom
import { beforeAll, expect, it } from 'vitest';
import type { A2ATask } from '~/chat/engine/protocol/StreamEvent';
import type { UINode, UIState } from '~/chat/engine/protocol/UIState';
import { initTranslations } from '~/i18n/translate';
import { normalizeUIState } from './normalizeUIState';
import { taskSnapshotToQAItems } from './taskSnapshotToQAItems';

beforeAll(() => initTranslations('zh-CN'));

const node = (name: string, properties: UINode['properties'] = {}): UINode => ({
  id: name,
  componentName: `A2A.${name}`,
  properties,
});
const tree = (...children: UINode[]): UIState => ({ children });

function taskOf(questions: object[], answers: UIState[], state = 'completed'): A2ATask {
  return {
    id: 'task',
    contextId: 'C',
    status: { state, timestamp: '2026-01-05T02:03:04Z' },
    history: questions.map((data, position) => ({
      kind: 'message',
      messageId: `${position}`,
      role: 'user',
      parts: [
        { kind: 'text', text: `question ${position}` },
        { kind: 'data', data },
      ],
    })),
    artifacts: answers.map((__ui__) => ({ name: 'UIState', parts: [{ kind: 'data', data: { __ui__ } }] })),
  } as unknown as A2ATask;
}
const entry = { taskId: 'task', createDate: '2026-01-05 10:00:00' };

it('pairs questions with answers; only the last shares the state of its task', () => {
  const task = taskOf(
    [{ index: 'a' }, { chatMode: '0', originalChatMode: '12', selectedSkillIds: null }, { index: 'c' }],
    [tree(node('Markdown')), tree()],
    'failed',
  );
  const items = taskSnapshotToQAItems(task, { entry });
  expect(items.map(({ question, taskState, completedAt }) => [question, taskState, completedAt])).toEqual([
    ['question 0', 'completed', undefined],
    ['question 1', 'completed', undefined],
    ['question 2', 'failed', '2026-01-05T02:03:04Z'],
  ]);
  expect(items.map(({ uiState }) => uiState.children?.length)).toEqual([1, 0, undefined]);
  expect(items[0]).toMatchObject({
    index: 'a',
    taskId: 'task',
    itemContextId: 'C',
    init: true,
    isSaved: true,
  });
  expect(items[1].index).toMatch(/.{8}/);
  expect([items[1].chatMode, items[1].selectedSkillIds]).toEqual(['12', undefined]);
});

it.each([
  [
    'https://files.example/trellin/files/f1/report.pdf',
    { fileExt: 'PDF', attachmentSource: 'cloud-library' },
  ],
  ['https://files.example/trellin/files/f2/report.pdf', { fileExtension: '.pdf' }],
  ['http://localhost:3000/ZoltBrevantWeb/node/getFileStream/a.pdf?fileId=f1', { docType: '0' }],
  ['javascript:alert(1)', undefined],
  ['https://user@files.example/report.pdf', undefined],
])('takes up the file %s as %j', (url, file) => {
  const data = { additionalKwargs: { zolt_files: [{ fileId: 'f1', name: 'report.pdf', url }] } };
  const [item] = taskSnapshotToQAItems(taskOf([data], []), { entry });
  if (file) expect(item.file).toMatchObject(file);
  else expect(item.files).toBeUndefined();
});

const links = () => node('AnswerLinks', { dataList: [{}, {}], suggestList: [{}] });
const flags = ({ children = [] }: UIState) => {
  const { dataList, suggestList } = children[children.length - 1].properties as Record<string, object[]>;
  return [...dataList, ...suggestList].map((one) => 'traceFlag' in one);
};

it.each([
  ['涨了【3(1,2)】，见【02(1)】', [false, false, true]],
  [
    ['涨了【1(', '4)】'],
    [true, false, false],
  ],
])('marks what %j cites', (text, marked) => {
  expect(flags(normalizeUIState(tree(node('Markdown', { text }), links())))).toEqual(marked);
});

it.each([
  ['画一个饼图', '3'],
  ['茅台日k图', '4'],
  ['茅台的走势', '2'],
  ['茅台', undefined],
])('draws the chart of "%s" as %s', (question, type) => {
  const state = normalizeUIState(tree(node('KeshChart')), question);
  expect(state.children?.[0].properties?.type).toBe(type);
});

it('says once that an answer was stopped, and offers no vote on a research that only asked back', () => {
  const stopped = (taskState: string) => {
    const state = tree(node('Markdown', { text: [''] }), node('ResetQuestion'));
    return String(normalizeUIState(state, '', { taskState }).children?.[0].properties?.text);
  };
  expect([stopped('completed'), stopped('canceled')]).toEqual([expect.stringContaining('已停止回答'), '']);
  const names = (chatMode: string) =>
    normalizeUIState(tree(node('Markdown'), node('Feedback')), '', { chatMode }).children?.map(
      ({ id }) => id,
    );
  expect([names('2'), names('0')]).toEqual([['Markdown'], ['Markdown', 'Feedback']]);
});
