import { listOf, recordOf, textOf } from '~/app/base/records/read';
import type { Skill } from '~/chat/skills/skillRecords';

export interface SkillCategoryOption {
  id: string;
  /** As the service has it; known ones have a message of their own. */
  name: string;
}

/** In the order in which they are shown. */
export const SKILL_CATEGORY_KEYS: readonly string[] = [
  'equity',
  'screening',
  'macro',
  'technical',
  'quant',
  'trading',
  'fixed',
  'options',
  'fund',
  'risk',
  'docs',
  'general',
];

export const defaultCategoryOptions: readonly SkillCategoryOption[] = SKILL_CATEGORY_KEYS.map((id) => ({
  id,
  name: '',
}));

const MOST_SHOWN = 3;

/** Services name a category by its id, or describe it in one of several ways. */
function normalizeSkillCategory(value: unknown): SkillCategoryOption | undefined {
  const known = recordOf(value);
  const id = textOf(value) || textOf(known.id) || textOf(known.category) || textOf(known.key);
  const name = textOf(known.name) || textOf(known.categoryName) || textOf(known.label);
  return id || name ? { id: id || name, name } : undefined;
}

export function skillCategoriesOf({ categories, category, categoryName }: Skill): SkillCategoryOption[] {
  const named = listOf(categories).flatMap((one) => normalizeSkillCategory(one) ?? []);
  const each = named.filter(({ id }, place) => named.findIndex((one) => one.id === id) === place);
  if (each.length > 0) return each.slice(0, MOST_SHOWN);
  return category ? [{ id: category, name: textOf(categoryName) }] : [{ id: 'general', name: '' }];
}

const rankOf = ({ id }: SkillCategoryOption) => (SKILL_CATEGORY_KEYS.indexOf(id) + 1 || Infinity) - 1;

/** Adds what newly loaded skills bring; the same list when that is nothing. */
export function mergeCategoryOptions(
  options: readonly SkillCategoryOption[],
  skills: readonly Skill[],
): readonly SkillCategoryOption[] {
  const names = new Map(options.map(({ id, name }) => [id, name]));
  let isSame = true;
  for (const { id, name } of skills.flatMap(skillCategoriesOf)) {
    if (names.has(id) && (!name || names.get(id) === name)) continue;
    names.set(id, name);
    isSame = false;
  }
  if (isSame) return options;
  return [...names]
    .map(([id, name]) => ({ id, name }))
    .sort((a, b) => {
      const [first, second] = [rankOf(a), rankOf(b)];
      return first === second ? a.id.localeCompare(b.id) : first - second;
    });
}
