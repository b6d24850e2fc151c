/** What travels of a skill in an address. */
export interface SkillLinkMeta {
  skillId: string;
  nameCn: string;
  nameEn: string;
  sourceType: string;
  introCn: string;
  introEn: string;
  descriptionCn: string;
  descriptionEn: string;
}

export const normalizeSkillMeta = (
  meta: Partial<Record<keyof SkillLinkMeta, string | null>>,
): SkillLinkMeta => ({
  skillId: meta.skillId || '',
  nameCn: meta.nameCn || '',
  nameEn: meta.nameEn || '',
  sourceType: meta.sourceType || '',
  introCn: meta.introCn || '',
  introEn: meta.introEn || '',
  descriptionCn: meta.descriptionCn || '',
  descriptionEn: meta.descriptionEn || '',
});

/** The route that opens the assistant with one skill chosen. */
export const skillChatLink = (meta: Parameters<typeof normalizeSkillMeta>[0]): string =>
  `/zoltGPT/true?focus=1&skillMeta=${encodeURIComponent(JSON.stringify(normalizeSkillMeta(meta)))}`;
