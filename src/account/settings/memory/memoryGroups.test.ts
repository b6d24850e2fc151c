import { expect, it } from 'vitest';
import { groupMemories, memoryFileName, stripMarkdownAbstract } from './memoryGroups';

const document = (path: string, category = '') => ({ path, category, abstract: '' });

it('groups by folder, then by what the service says, and keeps the order of others', () => {
  const documents = [
    document('work/b.md'),
    document('misc/d.md'),
    document('misc/c.md', 'events'),
    document('preferences/food.md'),
    document('notes/a.md', 'events'),
    document('preferences/food.md'),
    document('profile.md', 'notes'),
  ];
  const groups = groupMemories(documents).map(({ category, documents: members }) => [
    category,
    ...members.map(({ path }) => memoryFileName(path)),
  ]);
  expect(groups).toEqual([
    ['profile', ''],
    ['preferences', 'food'],
    ['events', 'c'],
    ['other', 'd'],
    ['work', 'b'],
    ['notes', 'a'],
  ]);
});

it.each([
  [
    'signs of markdown',
    '## **Food** [list](https://a.example)\n- _tea_\n2. rice\n\n\n\nend',
    'Food list\ntea\nrice\n\nend',
  ],
  ['a long text', '茶'.repeat(121), `${'茶'.repeat(120)}...`],
  ['a character of two halves at its end', `${'茶'.repeat(119)}🍵茶`, `${'茶'.repeat(119)}🍵...`],
])('shortens %s', (_case, markdown, text) => {
  expect(stripMarkdownAbstract(markdown)).toBe(text);
});
