import { findInlineTags, type InlineTag } from './findInlineTags';
import type { TaggedSkill } from './SkillTag';
import type { TaggedStock } from './StockTag';

/** A piece of a sent question as it is shown. */
export type QuestionSegment =
  | { type: 'text'; text: string }
  | { type: 'skill'; skill: TaggedSkill }
  | { type: 'stock'; stock: TaggedStock };

function segmentOf({ kind, value }: InlineTag): QuestionSegment | null {
  const text = value.trim();
  if (!text) return null;
  // A skill is read back by its name alone.
  if (kind === 'skill') return { type: 'skill', skill: { skillId: '', nameCn: text, nameEn: text } };
  const [name, code = ''] = text.split('|').map((part) => part.trim());
  return { type: 'stock', stock: { name: name || code, code } };
}

/** Splits a question into its plain text and the skills and securities that it names. */
export function parseQuestionSegments(question = ''): QuestionSegment[] {
  const segments: QuestionSegment[] = [];
  let end = 0;
  const addText = (until?: number) => {
    const text = question.slice(end, until);
    if (text) segments.push({ type: 'text', text });
  };
  for (const tag of findInlineTags(question)) {
    const segment = segmentOf(tag);
    if (!segment) continue;
    addText(tag.start);
    segments.push(segment);
    end = tag.end;
  }
  addText();
  return segments;
}
