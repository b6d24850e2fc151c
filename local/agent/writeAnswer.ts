import type { Writing } from './AgentTask';
import type { AnswerNode } from './AnswerNode';
import type { Message } from './protocol';

export function* writeAnswer(message: Message, answer: AnswerNode): Writing {
  const question = message.parts.find(({ kind }) => kind === 'text')?.text ?? '';
  const text = answer.add('Markdown', { text: [], type: 'final' });
  yield;
  for (const piece of `**${question}**\n\nThis is what the market says about it.`.match(/.{1,6}/gsu) ?? []) {
    text.write(piece);
    yield;
  }
  answer.add('Feedback');
}
