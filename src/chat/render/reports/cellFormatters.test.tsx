/*
 * Checks the exact markup of the report cells. Each cell of the first table is rendered to static
 * HTML and compared as a string, so the order of attributes and the style text count too. The
 * second table counts the icons that hotRender draws for a heat.
 */
import { renderToStaticMarkup } from 'react-dom/server';
import { expect, it } from 'vitest';
import { cellFormatters as cells } from './cellFormatters';

// Numbers and texts are treated differently: 1.5 becomes 1.50%, while "12.3456" keeps all its
// digits. Equal ends of a range merge into one figure, and 0.001 is written as 0.00 without a
// colour.
it.each([
  [cells.defaultRender(0), '<div class="default ellipsis" title="0">0</div>'],
  [cells.nullableRender(1234.5, 1, false), '1234.5'],
  [cells.percentRender2('12.3456'), '12.3456%'],
  [cells.percentRender2(1.5), '1.50%'],
  [
    cells.percentNoWrapRender('-1', 0, true, {}, true),
    '<span class="txt-green" style="white-space:nowrap">-1%</span>',
  ],
  [cells.percentMergeRender(1, '2', 0), '1%-2%'],
  [cells.percentMergeRender(1, '1', 0), '1%'],
  [cells.minmaxRender(1, [1, 2], 0), '<span class="txt-red">1</span>'],
  [cells.minmaxRender(2, [2, 2], 0), '<span class="txt-green">2</span>'],
  [cells.redLevelRender(50.01), '<div class="report-heat-cell" style="background:#86dbeb">50.01</div>'],
  [cells.redLevelRender(100.01), '<div class="report-heat-cell">100.01</div>'],
  [
    cells.redAndGreenLevelRender(1, -2.1, 0),
    '<div class="report-heat-cell" style="background:#179b4a;color:#fff">1</div>',
  ],
  [
    cells.redAndGreenLevelRender(1, 0.5, 0),
    '<div class="report-heat-cell" style="background:#f4b9b9">1</div>',
  ],
  [cells.signedNumberRender(0.001), '0.00'],
  [cells.signedNumberRender(2, 0, true, '%', true), '<span class="txt-red">2%↑</span>'],
  [cells.signedNumberRender(-2, 0, true, '', true, true), '<span>-2<span class="txt-green">↓</span></span>'],
  [cells.signedNegativeNumberRender(2, 0, true, '', true), '2↑'],
  [cells.signedNumberRenderByDirection(2, 0), '2'],
  [cells.signedNumberWithArrowRender(2, 0, true, -1), '<span class="txt-green">2%↓</span>'],
  [cells.fixedNumberRender('0.0012345'), '0.00123'],
  [cells.fixedNumberRender('a'), '--'],
  [cells.starBoardRender(6), '-'],
  [cells.dateRender('20240131', 'YYYYMMDD', 'YYYY/MM'), '2024/01'],
  [cells.dateQuarterRender('20241031', 'YYYYMMDD'), '2024Q4'],
  [cells.suffixRender(0, '%'), '0%'],
])('writes cell %#', (cell, html) => {
  // Some formatters return plain strings, which renderToStaticMarkup takes as well as elements.
  expect(renderToStaticMarkup(cell)).toBe(html);
});

// The values sit at the edges of the steps: 20.9 still gives one flame and 21 gives two.
it.each([
  [0, 0],
  [1, 1],
  [20.9, 1],
  [21, 2],
  [81, 5],
])('shows a heat of %d as %i flames', (heat, flames) => {
  // Splitting at the opening tag gives one piece more than there are icons, so two flames make
  // three pieces and 1 is taken off.
  expect(renderToStaticMarkup(cells.hotRender(heat)).split('<svg').length - 1).toBe(flames);
});
