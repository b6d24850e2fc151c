// @vitest-environment jsdom
import { expect, it } from 'vitest';
import { panelDrawing } from './figureDrawings';
import { computePlotSize } from './plotSize';

// In these rows the width is the window's less 32, held between 280 and 800: 375 gives 343, 200
// gives 280 and 1024 gives 800. From 768 to 769 the height steps from 440 to 500.
it.each([
  [375, false, 343, 360, 340],
  [375, true, 343, 404, 420],
  [768, false, 736, 440, 340],
  [769, false, 737, 500, 400],
  [1024, true, 800, 620, 480],
  [200, false, 280, 294, 340],
])(
  'fits a chart to a window of %i px (in a panel: %s)',
  (windowWidth, isArtifact, width, height, minHeight) => {
    expect(computePlotSize(windowWidth, isArtifact)).toMatchObject({ width, height, minHeight });
  },
);

it('draws small on a phone and leaves the figure as it came', () => {
  const figure = {
    data: [{ type: 'bar' }],
    layout: {
      title: { text: 'A' },
      xaxis: { tickfont: { color: 'red', size: 20 }, type: 'date' },
      width: 900,
    },
  };
  const before = JSON.stringify(figure);
  const { data, layout, config } = panelDrawing(figure, true, false);
  // Only sizes shrink: the tick font goes from 20 to 9 but is still red, and axis titles take 9 +
  // 2.
  expect(layout).toMatchObject({
    xaxis: { type: 'date', tickfont: { color: 'red', size: 9 }, titlefont: { size: 11 } },
    margin: { t: 40 },
    dragmode: false,
    width: undefined,
  });
  expect(config.displayModeBar).toBe(false);
  // Writes as the library does when a reader hides a series; the source must not change with it.
  data[0].visible = 'legendonly';
  expect(JSON.stringify(figure)).toBe(before);
});
