// @vitest-environment jsdom
import { expect, it } from 'vitest';
import { buildEtfFlowChartOption, shareUnit } from './buildEtfShareChartOption';
import { latestHolders, quarterEndDates } from './etfLoads';

const colours = { surface: '', line: '', text: '', text2: '', text3: '', up: '', down: '' };

// 10 May lies inside a quarter, so the list has to end with 30 June although that day is still to
// come.
it('asks for the holders of this quarter and the seven before', () => {
  expect(quarterEndDates(new Date(2025, 4, 10)).join(' ')).toBe(
    '20230930 20231231 20240331 20240630 20240930 20241231 20250331 20250630',
  );
});

it('holds the latest holders against the report before', () => {
  const row = (date: string, holderName: string, holdingRatio?: number) => ({
    date,
    holderName,
    holdingShares: 1,
    holdingRatio,
  });
  // The third holder has no ratio on purpose: it must come out as unknown, not as new.
  const latest = [row('2025-03-31', 'a', 4.85), row('2025-03-31', 'b', 2), row('2025-03-31', 'c')];
  const changes = (rows: typeof latest) => latestHolders(rows).map(({ change }) => change);
  // A single report leaves nothing to compare with, so even first-time names are undefined.
  expect(changes(latest)).toEqual([undefined, undefined, undefined]);
  const [fallen, isNew, unknown] = changes([
    row('2024-12-31', 'a', 5.1),
    row('2024-12-31', 'c', 1),
    ...latest,
  ]);
  // 4.85 - 5.1 isn't exact in floating point, hence the tolerance.
  expect(fallen).toBeCloseTo(-0.25);
  // "b" is absent from the December report and so is new; "c" was in it but has no ratio now.
  expect([isNew, unknown]).toEqual(['new', undefined]);
});

// The first two cases stand on either side of the change of unit. In the third, -2.3 must widen
// the axis to 3 both ways.
it.each([
  [99_999_999, '万份', 2_350_000, 235],
  [100_000_000, '亿份', 30_000_000, 1],
  [1_000_000_000, '亿份', -230_000_000, 3],
])('counts %d shares in %s, with round bounds of the flow', (shares, unit, netPurchasedShares, bound) => {
  // The second day has no flow, which must not spoil the bounds.
  const rows = [
    { date: '2025-03-31', shares, netPurchasedShares },
    { date: '2025-04-01', shares, netPurchasedShares: undefined },
  ];
  expect(shareUnit(rows)[1]).toBe(unit);
  expect(buildEtfFlowChartOption(rows, colours).yAxis).toMatchObject({ min: -bound, max: bound });
});
