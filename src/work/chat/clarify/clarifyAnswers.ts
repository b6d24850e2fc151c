import type { ClarifyQuestion, ClarifyTask } from './ClarifyTask';

/** What the user has entered so far. */
export interface ClarifyDraft {
  /** The question that is shown. */
  round?: number;
  answers?: string[][];
  otherTexts?: string[];
  otherSelected?: boolean[];
}

interface QuestionView {
  answers: string[];
  otherText: string;
  otherSelected: boolean;
}

export function questionView(question: ClarifyQuestion, draft: ClarifyDraft, index: number): QuestionView {
  const answers = draft.answers?.[index] ?? [];
  const custom = answers.find((answer) => !question.options.some(({ value }) => value === answer));
  return {
    answers,
    otherText: draft.otherTexts?.[index] ?? custom ?? '',
    otherSelected: question.allowCustom && (draft.otherSelected?.[index] ?? custom !== undefined),
  };
}

/** What would be sent now; nothing while the question isn't answered. */
export function finalAnswers(
  question: ClarifyQuestion,
  { answers, otherText, otherSelected }: QuestionView,
): string[] {
  if (question.type === 'textarea') return answers[0]?.trim() ? [answers[0].trim()] : [];
  const chosen = question.options.map(({ value }) => value).filter((value) => answers.includes(value));
  const other = otherText.trim();
  if (otherSelected && !other) return [];
  if (question.type === 'radio') return otherSelected ? [other] : chosen.slice(0, 1);
  return otherSelected ? [...chosen, other] : chosen;
}

/** The draft with something else in the question that is shown; all others are written out beside it. */
export function changeDraft(
  { questions }: ClarifyTask,
  draft: ClarifyDraft,
  index: number,
  change: Partial<QuestionView>,
): ClarifyDraft {
  const views = questions.map((question, at) => ({
    ...questionView(question, draft, at),
    ...(at === index && change),
  }));
  return {
    ...draft,
    round: index,
    answers: views.map(({ answers }) => answers),
    otherTexts: views.map(({ otherText }) => otherText),
    otherSelected: views.map(({ otherSelected }) => otherSelected),
  };
}

/** As the reply says it: by the names of what was chosen. */
export function chosenAnswerText(
  question: ClarifyQuestion,
  answers: readonly string[],
  hasOther: boolean,
): string {
  return answers
    .map((answer, index) => {
      const isOwn = question.type === 'textarea' || (hasOther && index === answers.length - 1);
      const option = isOwn ? undefined : question.options.find(({ value }) => value === answer);
      return option?.label ?? answer.trim();
    })
    .join('、');
}
