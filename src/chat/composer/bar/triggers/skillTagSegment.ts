/*
 * Wraps a skill as a tag segment, labelled with nameCn, else nameEn, else an empty string, and
 * keeps the whole skill object as its payload.
 */
import type { SelectedSkill } from '~/chat/engine/conversation/QAItem';
import type { TagSegment } from '~/chat/tags/codec/TagSegment';

export function skillTagSegment(skill: SelectedSkill): TagSegment {
  const { skillId, nameCn, nameEn } = skill;
  return { type: 'tag', tag: { id: skillId, type: 'skill', label: nameCn || nameEn || '', payload: skill } };
}
