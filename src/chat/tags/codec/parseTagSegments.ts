import { findInlineTags, type InlineTag } from './findInlineTags';
import { stockTagSegment } from './stockTags';
import { type TagSegment, textSegment } from './TagSegment';

/** A skill is read back by its name alone. */
const namedSkillSegment = (name: string): TagSegment => ({
  type: 'tag',
  tag: { id: name, skillId: '', type: 'skill', label: name, nameCn: name, nameEn: name },
});

function segmentOf({ kind, value }: InlineTag): TagSegment | null {
  if (!value) return null;
  if (kind === 'skill') return namedSkillSegment(value);
  if (kind === 'expert')
    return { type: 'tag', tag: { id: value, type: 'expert', label: value, sendName: value } };
  const [name, code] = value.split('|');
  return stockTagSegment({ name, code });
}

/** Splits a question into its plain text and its tags; a tag without a name is plain text. */
export function parseTagSegments(text = '', options?: { includeExperts?: boolean }): TagSegment[] {
  const segments: TagSegment[] = [];
  let end = 0;
  const addText = (until?: number) => {
    const content = text.slice(end, until);
    if (content) segments.push(textSegment(content));
  };
  for (const tag of findInlineTags(text, options)) {
    const segment = segmentOf(tag);
    if (!segment) continue;
    addText(tag.start);
    segments.push(segment);
    end = tag.end;
  }
  addText();
  return segments;
}
