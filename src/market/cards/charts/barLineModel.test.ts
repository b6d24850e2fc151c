/*
 * Checks the geometry of the bar and line chart through small groups: where bars stand, how stacks
 * and line pieces are formed, how totals avoid each other and how both axes share their ticks.
 */
import { describe, expect, it } from 'vitest';
import { type BarLineGroup, buildBarLineModel, spreadTotals } from './barLineModel';

const year = (label: string, rest: Partial<BarLineGroup> = {}): BarLineGroup => ({
  label,
  total: 100,
  line: 10,
  ...rest,
});
const build = (groups: BarLineGroup[], barBaseline: 'zero' | 'axis-min' = 'zero') =>
  buildBarLineModel(groups, { includeZero: true, barBaseline });

describe('a chart of bars and a line', () => {
  it('puts a single bar into the middle, and several from a tenth to nine tenths', () => {
    expect(build([year('2024')]).shown[0].x).toBe(50);
    expect(build([year('1'), year('2'), year('3')]).shown.map(({ x }) => x)).toEqual([10, 50, 90]);
  });

  it('stacks quarters from zero, a loss downwards', () => {
    // The running sum goes 0, 20, 10, 50: the loss hangs from the top of the first piece, and the
    // last one starts where the loss ended.
    const [{ stack }] = build([year('2024', { total: 50, segments: [20, -10, 40] })]).shown;
    const [first, loss, last] = stack;
    expect(loss.y).toBeCloseTo(first.y);
    expect(loss.height).toBeCloseTo(first.height / 2);
    expect(last.y + last.height).toBeCloseTo(loss.y + loss.height);
  });

  it('interrupts the line where a period has no value', () => {
    const groups = [10, 20, NaN, 30, 20, 10].map((line, index) => year(String(index), { line }));
    expect(build(groups).pieces.map(({ length }) => length)).toEqual([2, 3]);
  });

  it('moves a long number away from its neighbour, a short one stays', () => {
    // Seven bars stand 13.3 apart. Eight characters take 20.8 and collide with the next bar's
    // number, three take 7.8 and don't. Without a line, no point pushes the numbers aside.
    const { shown } = build(Array.from({ length: 7 }, (_, index) => year(String(index), { line: NaN })));
    const heightsOf = (text: string) => new Set(spreadTotals(shown, () => text).map((label) => label?.y));
    expect(heightsOf('2,036.63').size).toBe(2);
    expect(heightsOf('1.5').size).toBe(1);
  });

  it('gives both axes the same number of ticks, the highest first', () => {
    const { barTicks, lineTicks } = build([year('1', { total: 870 }), year('2', { line: 43 })]);
    expect(lineTicks).toHaveLength(barTicks.length);
    // 870 over four steps is 217.5, rounded up to 250, so the top is 1000.
    expect(barTicks[0]).toEqual({ value: 1000, y: 4 });
  });
});
