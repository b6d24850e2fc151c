import type { TaggedSkill } from '../SkillTag';
import { tagTextOf } from './tagTexts';

/** Whether a skill has anything to be shown by. */
export const isSkillRecord = ({ nameCn, nameEn, label, skillId, id }: TaggedSkill): boolean =>
  [nameCn, nameEn, label, skillId, id].some(tagTextOf);
