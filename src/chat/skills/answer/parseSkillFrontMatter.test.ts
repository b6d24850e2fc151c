/*
 * Checks that the block at the top of a skill's file is read and cut off by the same rule. Each
 * text goes through both functions, so a change to one that the other doesn't follow shows up
 * here.
 */
import { expect, it } from 'vitest';
import { parseSkillFrontMatter, withoutFrontMatter } from './parseSkillFrontMatter';

it.each([
  [
    'quotes',
    '---\nname_cn: "晨会"\ndescription: a: b\n---\n\n# x',
    { name_cn: '晨会', name_en: '', description: 'a: b' },
  ],
  [
    'an empty value',
    '---\nname_cn:\nname_en: Brief\n---\n# x',
    { name_cn: '', name_en: 'Brief', description: '' },
  ],
  [
    'Windows line ends',
    '---\r\nname_en: Brief\r\n---\r\n# x',
    { name_cn: '', name_en: 'Brief', description: '' },
  ],
  ['no name', '---\ndescription: b\n---\n# x', null],
  ['an empty block', '---\n---\n# x', null],
])('reads what a skill is called: %s', (_name, text, result) => {
  expect(parseSkillFrontMatter(text)).toEqual(result);
  expect(withoutFrontMatter(text)).toBe('# x');
});

// The first text has its block below a heading and the second never closes it; both must come back
// unchanged.
it.each(['# x\n---\nname_cn: a\n---', '---\nname_cn: a'])(
  'takes only a whole block at the top for one',
  (text) => {
    expect(parseSkillFrontMatter(text)).toBeNull();
    expect(withoutFrontMatter(text)).toBe(text);
  },
);
