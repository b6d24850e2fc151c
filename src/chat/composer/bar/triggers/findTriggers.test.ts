/*
 * Checks both ways to find a trigger: findTrigger, which looks at a finished text once, and
 * followText, which gets a text sign by sign and carries its memory along. The helper typed plays
 * the keyboard for the second way. The two tables differ where the rules do: '/a b' closes a
 * sheet, while '/earnings brief' keeps a picker over the text open.
 */
import { expect, it } from 'vitest';
import { findTrigger, followText, withoutTrigger } from './findTriggers';

it.each([
  ['/', 'skill '],
  ['看 /财报', 'skill 财报'],
  ['/a b', undefined],
  ['#600519', 'stock 600519'],
  ['/a#b', 'stock b'],
  ['@宏观', 'expert 宏观'],
  ['ann@zolt.com', undefined],
  ['ann @zolt.com', 'expert zolt.com'],
])('a sheet opens for %j: %s', (text, expected) => {
  const found = findTrigger(text, text.length);
  expect(found && `${found.kind} ${found.query}`).toBe(expected);
});

/** Types a text sign by sign after one that was there already. */
const typed = (text: string, before = '') => {
  const { trigger } = [...text].reduce(
    (memory, sign) => followText(memory, memory.text + sign, memory.text.length + 1),
    withoutTrigger(before),
  );
  return trigger && `${trigger.kind} ${trigger.query}`;
};

it.each([
  ['/earnings brief', 'skill earnings brief'],
  ['/ earnings', undefined],
  ['/财报，', undefined],
  ['#600519.SH', 'stock 600519.SH'],
  ['https://zolt.com/', undefined],
  ['ann@zolt.com', undefined],
  ['#a@b', 'expert b'],
])('over the text, typing %j leaves open: %s', (text, expected) => {
  expect(typed(text)).toBe(expected);
});

it('takes the signs of a text that was put in for text, until one is typed anew', () => {
  // withoutTrigger blocks any text that isn't empty, so the old "/" stays plain when "b" follows.
  // In the next case "#" lies in the newly typed part, which lifts the block.
  expect(typed('b', '看 /a')).toBeUndefined();
  expect(typed('#b', '看 /a')).toBe('stock b');
});

it('stays closed when the sign of an open picker is deleted before others', () => {
  // The stock trigger starts at 1. Deleting that sign blocks the text that is left, so the "/" at
  // 0, which wasn't typed anew, doesn't open the skill picker again.
  const open = followText(followText(withoutTrigger(''), '/', 1), '/#', 2);
  const left = followText(open, '/', 1);
  expect([open.trigger?.kind, left.trigger]).toEqual(['stock', undefined]);
});
