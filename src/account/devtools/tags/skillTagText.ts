/*
 * Turns segments into plain text with skills in braces, and reads such text back into segments.
 * Both label forms are read, but the language flag picks the one that is written.
 */
import { type TagRecord, type TagSegment, textSegment } from '~/chat/tags/codec/TagSegment';

const nameOf = ({ nameCn, nameEn, label, skillId, id }: TagRecord) =>
  String(nameCn || nameEn || label || skillId || id || '').trim();

/** Skills keep their Chinese names, whatever the language of the tag around them. */
export const skillTagText = (segments: readonly TagSegment[], isEnglish: boolean): string =>
  segments
    .map((segment) => {
      if (segment.type === 'text') return segment.content;
      const name = nameOf(segment.tag);
      return name && (isEnglish ? `{skill:${name}}` : `{技能：${name}}`);
    })
    .join('');

/**
 * Blanks may follow the brace or the colon but not precede the colon; a name ends at the brace and
 * never spans lines.
 */
const SKILL_TAG = /\{\s*(?:技能名?|skill)[:：]\s*([^}\n\r]*)\}/gi;

/** Splits a text at its skills; tags without a name go. */
export function readSkillTags(text: string): TagSegment[] {
  const segments: TagSegment[] = [];
  let end = 0;
  const addText = (until?: number) => {
    const content = text.slice(end, until);
    if (content) segments.push(textSegment(content));
  };
  for (const match of text.matchAll(SKILL_TAG)) {
    addText(match.index);
    // Moved on before the name is checked, so a nameless tag vanishes instead of returning as
    // text.
    end = match.index + match[0].length;
    const name = match[1].trim();
    if (!name) continue;
    // The place keeps ids apart when a skill occurs twice.
    const id = `skill-${name}-${segments.length}`;
    segments.push({
      type: 'tag',
      tag: { id, skillId: id, type: 'skill', label: name, nameCn: name, nameEn: name },
    });
  }
  addText();
  return segments;
}
