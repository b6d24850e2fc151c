// @vitest-environment jsdom
import { expect, it } from 'vitest';
import { validateProjectName } from '../scope/workInputRules';
import { resolveMemberIds } from './memberRecords';
import { messageDisplayText } from './messageRecords';
import { rolePrompts } from './rolePrompts';
import { safeHttpUrl } from './safeHttpUrl';
import { hasMorePages, uniqueBy } from './workPages';

it.each([
  ['`https://a.cn/x`', 'https://a.cn/x'],
  ['word|https://a.cn/x', 'https://a.cn/x'],
  ['`javascript:alert(1)`', ''],
  ['', ''],
])('follows %j as %j', (link, address) => expect(safeHttpUrl(link)).toBe(address));

it.each([
  ['十五个字十五个字十五个字十五个', true],
  ['十五个字十五个字十五个字十五个字', false],
  ['two words', false],
  ['火箭🚀', false],
  ['太阳☀', true],
  [' ', false],
])('takes %j as a name: %s', (name, isFine) => expect(validateProjectName(name) === null).toBe(isFine));

it('tells whether more pages follow', () => {
  const items = Array.from({ length: 50 }, (_, index) => ({ id: `${index}` }));
  expect(
    [{ items, has_more: false }, { items }, { totalPages: 2 }].map((page) => hasMorePages(page, 1)),
  ).toEqual([false, true, true]);
});

it('keeps the place of the first and the value of the last', () => {
  const [a, b, c] = [{ id: 1 }, { id: 2 }, { id: 1 }];
  expect(uniqueBy([a, b, c], 'id')).toEqual([c, b]);
  expect(
    resolveMemberIds(
      [
        { id: 'a', locked: true },
        { id: 'c', locked: true },
      ],
      ['b', 'a'],
    ),
  ).toEqual(['b', 'a', 'c']);
});

it('shows the questions of a request that has no words of its own', () => {
  const input = { inputId: 'i', questions: [{ question: '多久？' }, { question: '多少？' }] };
  expect(messageDisplayText({ id: '1', kind: 'waiting', content: { contentJson: { input } } })).toBe(
    '多久？；多少？',
  );
});

it('offers each kind of work three sentences of a readable length', () => {
  const lengths = Object.values(rolePrompts).flatMap((prompts) => prompts.map(({ length }) => length));
  expect(lengths).toHaveLength(36);
  expect([Math.min(...lengths) >= 32, Math.max(...lengths) <= 54]).toEqual([true, true]);
});
