// @vitest-environment jsdom
import { expect, it, vi } from 'vitest';
import { type Leaders, leaderLookup } from './boardLeaders';
import { buildUsRankPath } from './UsRankSparkline';
import { readUsBoard, type UsBoard, usPriceText } from './usRows';

// The large price gets two decimals and the small one three; neither has a thousands separator.
it.each([
  [38_456.7, '38456.70'],
  [12.3456, '12.346'],
  [null, '--'],
])('tells an American price of %s as %s', (price, text) => expect(usPriceText(price)).toBe(text));

// Day 1 runs from x 0 to 28 and day 2 from 28 to 56, so the step from 3 to 2 is drawn upright at
// 28. Both days share one price scale: 1 is at y 25, 3 at y 3 and 2 halfway, at 14. A single day
// leaves the right half empty.
it('gives each of two days a half', () => {
  const at = (day: string, price: number) => ({ day, price });
  const path = buildUsRankPath([at('1', 1), at('1', 3), at('2', 2), at('2', 1)]);
  expect(path).toBe('M 0.00 25.00 L 28.00 3.00 L 28.00 14.00 L 56.00 25.00');
  expect(buildUsRankPath([at('1', 1), at('1', 2)])).toBe('M 0.00 25.00 L 28.00 3.00');
});

it.each([
  [{ GUID: 'g', CATALOG: 'c' }, 'g', 'c'],
  [{ CATALOG: 'c' }, 'c', ''],
  [{}, '', ''],
])('finds the members of a board with %o', (keys, sectorKey, sectorFallbackKey) =>
  expect(readUsBoard({ ZOLTCODE: 'a', ...keys })).toMatchObject({ sectorKey, sectorFallbackKey }),
);

// The lookup rests on a timer, so fake time must be in place before it starts.
it('looks up leaders one run after the other, new boards at once', async () => {
  vi.useFakeTimers();
  const answers: ((leaders: Leaders) => void)[] = [];
  const find = vi.fn((_boards: readonly UsBoard[]) => new Promise<Leaders>((answer) => answers.push(answer)));
  const show = vi.fn();
  const lookup = leaderLookup(show, find);
  const boards = (codes: string) => [...codes].map((zoltCode) => ({ zoltCode }) as UsBoard);
  const answer = async () => {
    answers.shift()?.(new Map());
    await vi.advanceTimersByTimeAsync(0);
  };
  lookup.follow(boards('ab'));
  lookup.follow(boards('ba'));
  // c arrives during the first run and has to wait for its end.
  lookup.follow(boards('bc'));
  expect(find).toHaveBeenCalledTimes(1);
  await answer();
  expect(show).toHaveBeenCalledTimes(1);
  expect(find.mock.lastCall?.[0]).toHaveLength(2);
  await answer();
  // The same boards in another order aren't new, so the rest goes on.
  lookup.follow(boards('cb'));
  expect(find).toHaveBeenCalledTimes(2);
  await vi.advanceTimersByTimeAsync(5000);
  expect(find).toHaveBeenCalledTimes(3);
  // Ending during the third run must keep its answer from being shown and a fourth from starting.
  lookup.end();
  await answer();
  await vi.advanceTimersByTimeAsync(5000);
  expect(show).toHaveBeenCalledTimes(2);
  vi.useRealTimers();
});
