import type { TaggedSkill } from '../SkillTag';
import type { TaggedStock } from '../StockTag';
import { parseTagSegments } from './parseTagSegments';
import { stockFromTag } from './stockTags';
import { normalizeSegmentText } from './tagTexts';

/** A piece of a sent question as it is shown. */
export type QuestionSegment =
  | { type: 'text'; text: string }
  | { type: 'skill'; skill: TaggedSkill }
  | { type: 'stock'; stock: TaggedStock };

/** Splits a question into its plain text and the skills and securities that it names. */
export const parseQuestionSegments = (question = ''): QuestionSegment[] =>
  parseTagSegments(normalizeSegmentText(question)).map((segment) => {
    if (segment.type === 'text') return { type: 'text', text: segment.content };
    const { tag } = segment;
    if (tag.type === 'stock') return { type: 'stock', stock: stockFromTag(tag) };
    const { skillId, nameCn, nameEn } = tag;
    return { type: 'skill', skill: { skillId, nameCn, nameEn } };
  });
