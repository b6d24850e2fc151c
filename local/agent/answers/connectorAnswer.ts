import { enabledConnector } from '../../connectors/ConnectorBook';
import type { Writing } from '../AgentTask';
import type { AnswerNode } from '../AnswerNode';
import type { Question } from '../Question';
import { wording } from '../writing/facts';
import { call, close, write } from '../writing/pen';

/** Looks where the user has told it to, if it may. */
export function* connectorAnswer(question: Question, answer: AnswerNode): Writing {
  const { connectors, userId, language } = question;
  const say = wording(language);
  const texts: string[] = [];
  for (const name of connectors) {
    const found = enabledConnector(userId, name);
    if (found) yield* call(answer, { name: 'data_search_tool', argsDisplay: name });
    texts.push(
      found
        ? say(
            `我在「${name}」里找到了**${found.contentCn}**。告诉我想先看哪一部分，我来整理。`,
            `In “${name}” I found **${found.contentEn}**. Tell me where to begin.`,
          )
        : say(
            `「${name}」还没有连接，或已停止使用，我读不到里面的内容。`,
            `“${name}” isn’t connected, or is switched off: I can’t read it.`,
          ),
    );
  }
  const text = answer.add('Markdown', { text: [], type: 'final' });
  yield* write(text, texts.join('\n\n'));
  close(answer, [say('把它们整理成三条结论', 'Boil them down to three findings')]);
}
