// @vitest-environment jsdom
import { expect, it } from 'vitest';
import { parseReturnRows } from './returnRows';

// The cases are a time in milliseconds, a compact date with a grouped number and an earlier price
// of zero, and text that is no date and must survive unchanged.
it.each([
  [
    { TIME: 1704067200000, MATCH: 11, PRECLOSE: 10 },
    { time: '2024-01', year: '2024', month: '1', returnRate: 10 },
  ],
  [
    { _DATE: '20241231', MATCH: '1,000', PRECLOSE: '0' },
    { time: '2024-12', month: '12', returnRate: null },
  ],
  [
    { HISDATE: 'soon', MATCH: 1, PRECLOSE: 1 },
    { time: 'soon', year: '', returnRate: 0 },
  ],
])('reads the return of %j', (row, expected) => {
  // The added second row has no PRECLOSE; just the first result is read.
  const [read] = parseReturnRows([row, { TIME: 1704067200000, MATCH: 11 }]);
  expect({
    ...read,
    returnRate: read.returnRate === null ? null : Math.round(read.returnRate),
  }).toMatchObject(expected);
});
