import { recordOf } from '~/app/base/records/read';
import { visibleText } from '~/chat/render/tree/nodeText';
import { isText, readJson } from './readJson';

/** The questions that a data search was started with, as the agent wrote them. */
function getQuestionsFromArgs(args: unknown): string[] {
  const { questions } = recordOf(readJson(args));
  if (!Array.isArray(questions)) return [];
  return questions
    .map((entry: unknown) => (isText(entry) ? entry : recordOf(entry).question))
    .filter((question): question is string => isText(question) && question !== '');
}

/** One line each. */
export const buildDataSearchTexts = (args: unknown): string[] =>
  getQuestionsFromArgs(args).map(visibleText).filter(Boolean);

export const buildDataSearchFallback = (args: unknown): string => buildDataSearchTexts(args).join(' | ');
