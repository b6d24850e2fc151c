import { remember } from '../../account/memories';
import type { Writing } from '../AgentTask';
import type { AnswerNode } from '../AnswerNode';
import type { Question } from '../Question';
import { wording } from '../writing/facts';
import { call, close, write } from '../writing/pen';

export const MEMORY_WORDS = /^\s*(记住|please remember\b|remember\b)/i;

/** Writes down what the user wants kept, and says whether it may. */
export function* memoryAnswer({ text, language, userId }: Question, answer: AnswerNode): Writing {
  const say = wording(language);
  const wish = text.replace(MEMORY_WORDS, '').replace(/^[\s:：,，]+/, '');
  const isKept = remember(userId, wish);
  if (isKept) yield* call(answer, { name: 'memory_tool', args: { action: 'save' }, argsDisplay: wish });
  yield* write(
    answer.add('Markdown', { text: [], type: 'final' }),
    isKept
      ? say(`好的，我记住了：${wish}。`, `Noted: ${wish}.`)
      : say(
          'AI 记忆现在是关闭的，这条我没有记下来。可以在「记忆管理」里打开它。',
          'AI memory is off, so I haven’t kept this. You can turn it on under “Memory”.',
        ),
  );
  close(answer, [say('我的持仓怎么样？', 'How is my portfolio doing?')]);
}
