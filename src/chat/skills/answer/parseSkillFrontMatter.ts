/** What stands at the top of a skill's main file, between two lines of dashes. */
interface SkillFrontMatter {
  name_cn: string;
  name_en: string;
  description: string;
}

const BLOCK = /^---[^\S\n]*\n((?:.*\n)*?)---[^\S\n]*(?:\n|$)/;

/** A value ends with its line: what follows an empty one is another field. */
function fieldOf(block: string, key: string): string {
  const [, value = ''] = new RegExp(`^${key}:(.*)$`, 'm').exec(block) ?? [];
  return value
    .trim()
    .replace(/^["']|["']$/g, '')
    .trim();
}

/** Null for a text that doesn't say what its skill is called. */
export function parseSkillFrontMatter(text: string): SkillFrontMatter | null {
  const [, block = ''] = BLOCK.exec(text.replace(/\r\n/g, '\n')) ?? [];
  const [nameCn, nameEn] = [fieldOf(block, 'name_cn'), fieldOf(block, 'name_en')];
  if (!nameCn && !nameEn) return null;
  return { name_cn: nameCn, name_en: nameEn, description: fieldOf(block, 'description') };
}

export const withoutFrontMatter = (text: string): string =>
  text.replace(/\r\n/g, '\n').replace(BLOCK, '').trimStart();
