/** A skill named inside the text of a question. */
interface InlineSkill {
  /** Begins with "inline-": no skill of the catalog has such an id. */
  skillId: string;
  nameCn: string;
  nameEn: string;
}

/** Prompts from the skills market also say "技能名". */
const SKILL = /\{\s*(?:技能名?|skill)\s*[:：]([^}]+)\}/gi;

/** Takes the skills out of a text that is to fill the message box. */
export function extractInlineSkills(text = ''): { fillText: string; skills: InlineSkill[] } {
  const names: string[] = [];
  const fillText = text.replace(SKILL, (_tag, value: string) => {
    const name = value.trim();
    if (name) names.push(name);
    return '';
  });
  if (!names.length) return { fillText: text, skills: [] };
  const skills = names.map((name, index) => ({
    skillId: `inline-${name}-${index}`,
    nameCn: name,
    nameEn: name,
  }));
  return { fillText, skills };
}
