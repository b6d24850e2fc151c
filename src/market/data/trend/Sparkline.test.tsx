// @vitest-environment jsdom
import { expect, it } from 'vitest';
import { drawn } from '~/ui/drawn';
import { fallbackTradeTimeProfile } from '../calendar/tradeTimeProfile';
import { buildIndexSparkline } from './buildIndexSparkline';
import { Sparkline } from './Sparkline';

/**
 * Lets the cases below give each minute as a short pair of time and price.
 */
const points = (...minutes: [time: string, price: number][]) =>
  minutes.map(([time, price]) => ({ time, price }));
/**
 * Its own slots replace the default trading day, which is why 1600 reaches the right edge at 88 in
 * the second case.
 */
const hongKong = fallbackTradeTimeProfile('HK');

// The highest price lies at 0 and the lowest at 30. Without times, three points are spread by
// index to 0, 44 and 88, and the price 2 between 1 and 3 lands at 15.
it.each([
  ['by the minutes of the trading day', points(['0930', 10], ['1500', 12]), null, '0.0,30.0 88.0,0.0'],
  ["by the security's own hours", points(['0930', 12], ['1600', 10]), hongKong, '0.0,0.0 88.0,30.0'],
  [
    'by their order where no time is known',
    points(['', 1], ['', 3], ['', 2]),
    null,
    '0.0,30.0 44.0,0.0 88.0,15.0',
  ],
  ['along the bottom while nothing moves', points(['0930', 5], ['1500', 5]), null, '0.0,30.0 88.0,30.0'],
  [
    'with the first price where one is missing',
    points(['0930', 4], ['1130', NaN], ['1500', 8]),
    null,
    '0.0,30.0 43.8,30.0 88.0,0.0',
  ],
])('lays out a line %s', (_name, minutes, profile, line) => {
  // The area must repeat the line's text and then close it below its last and first x.
  expect(buildIndexSparkline(minutes, profile)).toEqual({ line, area: `${line} 88.0,30 0.0,30` });
});

it('has no line without a price', () => {
  expect(buildIndexSparkline(points(['0930', NaN]), null)).toBeNull();
});

it('rewrites only the last piece when the last price moves', async () => {
  // Both 12 and 15 lie between the fixed prices 10 and 20, so the scale and the first piece stay
  // as they are.
  const show = (last: number) => {
    const { line } = buildIndexSparkline(points(['0930', 10], ['1000', 20], ['1030', last]))!;
    return drawn(<Sparkline line={line} trend="up" />);
  };
  const place = await show(12);
  const changed: Node[] = [];
  new MutationObserver((records) => changed.push(...records.map(({ target }) => target))).observe(place, {
    attributes: true,
    childList: true,
    subtree: true,
  });
  // Taken before the second drawing: polygon and polyline of the finished piece, then those of the
  // last one.
  const shapes = Array.from(place.querySelectorAll('polygon, polyline'));
  await show(15);
  expect(changed).toEqual(shapes.slice(-2));
});
