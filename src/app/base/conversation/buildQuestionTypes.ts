import { QUESTION_TYPE_MAP } from './chatConstants';

interface QuestionKind {
  questionType?: string;
  fileIds?: readonly unknown[] | null;
}

/** The types of a question as services read them: a question with files has two, "1,7". */
export function buildQuestionTypes({ questionType, fileIds }: QuestionKind): string {
  return [questionType, fileIds?.length ? QUESTION_TYPE_MAP.FILE : ''].filter(Boolean).join(',');
}
