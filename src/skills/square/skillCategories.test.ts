/*
 * Checks how categories are read from a skill and how newly met ones are merged into the options.
 */
import { expect, it } from 'vitest';
import type { Skill } from '~/chat/skills/skillRecords';
import { defaultCategoryOptions, mergeCategoryOptions, skillCategoriesOf } from './skillCategories';

const skill = (values: Partial<Skill>): Skill => ({ skillId: '1', ...values });

// In the last case the second `fund` is a duplicate, `null` yields nothing, a lone label serves as
// id, and `docs` falls to the limit of three.
it.each<[Partial<Skill>, string[]]>([
  [{}, ['general']],
  [{ category: 'fund', categories: [] }, ['fund']],
  [
    { categories: ['fund', { category: 'risk' }, { key: 'fund' }, null, { label: '另类' }, 'docs'] },
    ['fund', 'risk', '另类'],
  ],
])('reads the categories of %j', (values, ids) => {
  expect(skillCategoriesOf(skill(values)).map(({ id }) => id)).toEqual(ids);
});

it('adds unknown categories behind the known ones, and names that were missing', () => {
  const news = [
    skill({ category: 'zoo' }),
    skill({ category: 'art', categoryName: '艺术' }),
    skill({ category: 'fund' }),
  ];
  // `zoo` comes first in the input but sorts behind `art`, since unknown ids follow `general`
  // alphabetically.
  const merged = mergeCategoryOptions(defaultCategoryOptions, news);
  expect(merged.slice(-3)).toEqual([
    { id: 'general', name: '' },
    { id: 'art', name: '艺术' },
    { id: 'zoo', name: '' },
  ]);
  expect(mergeCategoryOptions(merged, news)).toBe(merged);
});
