/*
 * Pins the names and order of the chart themes, the background of the dark one, and the error for
 * a key outside the catalogue.
 */
import { expect, it } from 'vitest';
import { chartTheme, chartThemeKeys } from './chartThemes';

it('knows fifteen themes in their order, and no other', () => {
  const names = chartThemeKeys.map((key) => key.replace(/^\.\/(.*)\.theme\.json$/, '$1')).join(' ');
  expect(names).toBe(
    '1_10 1_26 1_3 1_85 4_1 chalk dark essos infographic macarons purple-passion roma shine vintage zolt.standard',
  );
  expect(chartTheme('./dark.theme.json').backgroundColor).toBe('#14181f');
  expect(() => chartTheme('./light.theme.json')).toThrow('Cannot find module');
});
