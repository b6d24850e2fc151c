/*
 * Picks a skill's texts for a language: a missing name gives way to the id, a missing description
 * to the introduction.
 */
import { pickLocalized } from '~/app/base/text/pickLocalized';
import type { Skill } from './skillRecords';

export const skillName = ({ nameCn, nameEn, skillId }: Skill, isEnglish: boolean): string =>
  pickLocalized(nameCn, nameEn, isEnglish) || skillId;

export const skillDescription = (skill: Skill, isEnglish: boolean): string =>
  pickLocalized(skill.descriptionCn, skill.descriptionEn, isEnglish) ||
  pickLocalized(skill.introCn, skill.introEn, isEnglish);
