import { isRecord, listOf, textOf } from '~/app/base/records/read';
import type { Skill } from '~/chat/skills/skillRecords';
import { builtinSkillCases } from './builtinSkillCases';

/** An example of what a skill can do. */
export interface SkillCase {
  /** Of a shared conversation; "" when there is only the question. */
  shareId: string;
  questionCn: string;
  questionEn: string;
  answerCn: string;
  answerEn: string;
}

function readCase(value: unknown): SkillCase[] {
  if (!isRecord(value)) return [];
  const first = (...names: string[]) => names.map((name) => textOf(value[name])).find(Boolean) ?? '';
  return [
    {
      shareId: first('shareId', 'share_id'),
      questionCn: first('questionCn', 'question_cn', 'question', 'title'),
      questionEn: first('questionEn', 'question_en', 'question', 'title'),
      answerCn: first('answerCn', 'answer_cn', 'answer', 'description'),
      answerEn: first('answerEn', 'answer_en', 'answer', 'description'),
    },
  ];
}

/** The skill's own, else the one that we know. */
export function skillCasesOf({ skillId, cases, caseList }: Skill): SkillCase[] {
  const own = listOf(cases ?? caseList).flatMap(readCase);
  const known = builtinSkillCases[skillId];
  return own.length || !known ? own : [known];
}
