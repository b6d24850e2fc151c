/*
 * Gives known categories their translated message, and others the service's name or, without one,
 * the id.
 */
import { useTranslation } from 'react-i18next';
import { SKILL_CATEGORY_KEYS, type SkillCategoryOption } from './skillCategories';

export function useCategoryText(): (category: SkillCategoryOption) => string {
  const { t } = useTranslation();
  return ({ id, name }) => (SKILL_CATEGORY_KEYS.includes(id) ? t(`skills.category.${id}`) : name || id);
}
