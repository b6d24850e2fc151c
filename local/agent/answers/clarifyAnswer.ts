import type { Writing } from '../AgentTask';
import type { AnswerNode } from '../AnswerNode';
import { subjectOf, type Question } from '../Question';
import { nameOf, wording } from '../writing/facts';

/** Asks back before it starts. */
export function* clarifyAnswer(question: Question, answer: AnswerNode): Writing {
  const say = wording(question.language);
  const name = nameOf(subjectOf(question), question.language);
  const node = answer.add('ToolCall', {
    id: `${answer.component.id}-clarify`,
    name: 'clarify_tool',
    args: { questions: [] },
    status: 'running',
  });
  yield 40;
  const questions = [
    say(
      `你关心${name}的短线机会，还是长期价值？`,
      `Is it the short run or the long run of ${name} that matters to you?`,
    ),
    say('现在是否已经持有？成本大约在哪里？', 'Do you hold it already, and at roughly what cost?'),
    say('要一段结论，还是一份可以转发的报告？', 'A short conclusion, or a report you can pass on?'),
  ];
  for (let count = 1; count <= questions.length; count++) {
    node.set({ args: { questions: questions.slice(0, count).map((one) => ({ question: one })) } });
    yield 8;
  }
  node.set({ status: 'completed' });
  return 'input-required';
}
