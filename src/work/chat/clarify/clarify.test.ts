import { expect, it } from 'vitest';
import { chosenAnswerText, changeDraft, finalAnswers, questionView } from './clarifyAnswers';
import { emptySession, takeEvent } from './ClarifySession';
import { mergeClarifyTasks, readQuestions } from './ClarifyTask';

const options = [{ value: 'a', label: '甲' }, { label: '乙' }];
const [radio, select] = readQuestions([
  { id: 'q1', question: '选一个', options },
  { question: '选几个', multi_select: true, options },
  { question: ' ' },
]);
const task = { inputId: 'i', questions: [radio, select], taskTitle: '', recipient: '' };

it.each([
  ['one option', radio, { answers: ['a'] }, ['a']],
  ['other words in its place', radio, { answers: ['a'], otherSelected: true, otherText: ' 丙 ' }, ['丙']],
  ['no answer without the other words', radio, { answers: ['a'], otherSelected: true }, []],
  [
    'options in their own order, then the other words',
    select,
    { answers: ['乙', 'a'], otherSelected: true, otherText: '丙' },
    ['a', '乙', '丙'],
  ],
])('gives %s', (_name, question, change, result) => {
  const index = task.questions.indexOf(question);
  const draft = changeDraft(task, {}, index, change);
  expect(finalAnswers(question, questionView(question, draft, index))).toEqual(result);
});

it('says what was chosen by its name', () => {
  expect(chosenAnswerText(select, ['a', '乙', 'a'], true)).toBe('甲、乙、a');
});

it('sees one request where the service tells of it in three places', () => {
  const input = { inputId: 'i', questions: [{ question: '多久？' }] };
  const place = { group_chat_id: 'c', input };
  const merged = mergeClarifyTasks({
    chatId: 'c',
    pending: [
      { kind: 'awaiting_input', ...place },
      { kind: 'awaiting_input', ...place, group_chat_id: 'd', input: { ...input, inputId: 'x' } } as object,
    ],
    tasks: [{ status: 'awaiting_input', ...place, sender: { name: '宏观' } }],
    messages: [
      { id: 'm1', kind: 'waiting', content: { input } },
      {
        id: 'm2',
        kind: 'clarify_reply',
        content: { clarify: { input_id: 'i', answers: [{ answer: '一年' }] } },
      },
    ],
  });
  expect(merged.tasks).toMatchObject([{ inputId: 'i', recipient: '宏观', messageId: 'm1' }]);
  expect([merged.completed, merged.replies.i.answers]).toEqual([{ i: true }, [{ answer: '一年' }]]);
});

it('lays what the line tells over the message that is there', () => {
  const input = { inputId: 'i', questions: [{ id: 1, type: { zh: '单选' }, question: '多久？' }] };
  const message = { id: 7, kind: 'waiting', sender: null, content: '请补充', contentJson: { input } };
  const known = { chatId: 'c', messages: [{ id: '7', sender: { name: '宏观' } }], tasks: [] };
  const session = takeEvent(emptySession, { type: 'chat:updated', payload: { message } }, known);
  expect(session.eventMessages['7']).toMatchObject({
    id: '7',
    sender: { name: '宏观' },
    content: { text: '请补充', input },
  });
});
