import type { Skill } from '~/chat/skills/skillRecords';

/** What a search looks through, written down once per skill and not at every key. */
const searchTexts = new WeakMap<Skill, string>();

function searchText(skill: Skill): string {
  const known = searchTexts.get(skill);
  if (known !== undefined) return known;
  const { nameCn, nameEn, descriptionCn, descriptionEn, introCn, introEn } = skill;
  const text = [nameCn, nameEn, descriptionCn, descriptionEn, introCn, introEn].join(' ').toLowerCase();
  searchTexts.set(skill, text);
  return text;
}

/** The skills that any of their texts finds. */
export function searchSkills(skills: readonly Skill[], keyword: string): readonly Skill[] {
  const wanted = keyword.trim().toLowerCase();
  return wanted ? skills.filter((skill) => searchText(skill).includes(wanted)) : skills;
}

/** The same skill may be one's own and an official one: the first counts. */
export function distinctSkills(skills: readonly Skill[]): readonly Skill[] {
  const seen = new Set<string>();
  return skills.filter(({ skillId }) => skillId && !seen.has(skillId) && seen.add(skillId));
}
