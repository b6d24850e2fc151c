/*
 * Checks which index letter a name is filed under, and that groups follow the index.
 */
import { expect, it } from 'vitest';
import { groupContactsByLetter } from './groupContactsByLetter';

it.each([
  ['A', '阿明 Anna'],
  ['E', 'Émile'],
  ['L', '李雷'],
  ['M', 'Mike mike'],
  ['Q', '戚雨'],
  ['Z', '张三 Zoe'],
  ['#', '123 — 😀'],
])('files under %s: %s', (letter, names) => {
  const clients = names.split(' ').map((name) => ({ name }));
  expect(groupContactsByLetter(clients)).toEqual([{ letter, clients }]);
});

it('has one group for each letter, in the order of the index', () => {
  // The empty name has no first character and falls to "#", which comes last; 张三 and Zoe share Z.
  const groups = groupContactsByLetter(['', '张三', 'Zoe', '李雷'].map((name) => ({ name })));
  expect(groups.map(({ letter, clients }) => `${letter}${clients.length}`)).toEqual(['L1', 'Z2', '#1']);
});
