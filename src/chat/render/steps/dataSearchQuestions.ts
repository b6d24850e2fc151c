import { isText, membersOf, readJson } from './readJson';

/** The questions that a data search was started with, as the agent wrote them. */
export function getQuestionsFromArgs(args: unknown): string[] {
  const { questions } = membersOf(readJson(args));
  if (!Array.isArray(questions)) return [];
  return questions
    .map((entry: unknown) => (isText(entry) ? entry : membersOf(entry).question))
    .filter((question): question is string => isText(question) && question !== '');
}

const cleaned = (question: string) =>
  question
    .replace(/[\u200B-\u200D\uFEFF]/g, '')
    .replace(/\s+/g, ' ')
    .trim();

/** One line each. */
export const buildDataSearchTexts = (args: unknown): string[] =>
  getQuestionsFromArgs(args).map(cleaned).filter(Boolean);

export const buildDataSearchFallback = (args: unknown): string => buildDataSearchTexts(args).join(' | ');
