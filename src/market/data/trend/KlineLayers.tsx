/*
 * Turns a finished `KlineChartModel` into SVG without computing any prices of its own. `candlesOf`
 * and `pathThrough` join many bars into a few path strings, so the number of elements hardly grows
 * with the number of bars. Up to 300 bars show as candles with averages and a legend; beyond that
 * a single line through the closes replaces all three, while the volume bars and their averages
 * stay. Elements are painted in the order they are written, so the grid lies beneath everything
 * else.
 */
import { useId } from 'react';
import { at, VOLUME_BOTTOM, VOLUME_HEIGHT, VOLUME_TOP, WIDTH } from './chartPlot';
import { BARS_BOTTOM, BARS_HEIGHT, BARS_TOP, type KlineChartModel, type MappedBar } from './klineModel';
import './TrendChart.css';
import { VolumeTicks } from './VolumeTicks';

interface KlineLayersProps {
  model: KlineChartModel;
  precision: number;
  inShares: boolean;
  /** The bar that is being read. */
  index: number | null;
}

/** More bars than this are one line through their closes. */
const MOST_CANDLES = 300;
/**
 * Matched by position to both the price and the volume averages, so the fourth colour serves MA60
 * above and the 30-bar average below.
 */
const averageColours = ['#F59E0B', '#8B5CF6', '#10B981', '#3B82F6'];

/**
 * `ys` must run parallel to `mapped`, since each height takes its x from the bar at the same
 * index.
 */
const pathThrough = (mapped: readonly MappedBar[], ys: readonly (number | null)[]): string => {
  let path = '';
  ys.forEach((y, index) => {
    // The command depends on whether the path is still empty, not on the index: leading nulls
    // merely move the start, so [null, 10, 20] gives one M and one L.
    if (y !== null) path += `${path ? 'L' : 'M'}${at(mapped[index].centerX)} ${at(y)}`;
  });
  return path;
};

/**
 * Expects bars of a single trend, because each returned string becomes one path with one colour.
 */
function candlesOf(bars: readonly MappedBar[], width: number) {
  let wicks = '';
  let bodies = '';
  let volumes = '';
  for (const { centerX, highY, lowY, bodyTop, bodyHeight, volumeHeight } of bars) {
    // The radius is at most half of either side, so `across` and `down` can't turn negative: a
    // body 1.5 high gets a radius of 0.75 and a `down` of 0.
    const radius = Math.min(1, width / 2, bodyHeight / 2);
    const left = centerX - width / 2;
    // A clockwise quarter turn relative to the current point; `x` and `y` are signs that tell
    // which way it leads.
    const corner = (x: number, y: number) =>
      `a${at(radius)} ${at(radius)} 0 0 1 ${at(x * radius)} ${at(y * radius)}`;
    const across = at(width - 2 * radius);
    const down = at(bodyHeight - 2 * radius);
    wicks += `M${at(centerX)} ${at(highY)}V${at(lowY)}`;
    // Starts to the right of the top left corner and runs clockwise, so the four corners must keep
    // this order.
    bodies += `M${at(left + radius)} ${at(bodyTop)}h${across}${corner(1, 1)}v${down}${corner(-1, 1)}h-${across}${corner(-1, -1)}v-${down}${corner(1, -1)}z`;
    volumes += `M${at(left)} ${VOLUME_BOTTOM}h${at(width)}v-${at(volumeHeight)}h-${at(width)}z`;
  }
  return { wicks, bodies, volumes };
}

function Legend({ mas, index }: { mas: KlineChartModel['mas']; index: number | null }) {
  let x = 2;
  return mas.map(({ count, prices }, line) => {
    // Keeps the last price that isn't null: [null, 5, 6] gives 6, and nulls alone give null.
    const latest = prices.reduce((found, price) => price ?? found, null);
    const value = index === null ? latest : prices[index];
    const text = `MA${count}${value === null ? '' : ` ${value.toFixed(2)}`}`;
    const left = x;
    // Each entry begins where the one before ends, so the lines must be visited in order: "MA5
    // 12.34" has 9 characters and moves x from 2 to 57.
    x += 5 * text.length + 10;
    return (
      <g key={count}>
        <rect className="trend-chart-ground" x={left - 2} y="5" width={5 * text.length + 4} height="12" />
        <text x={left} y="14" style={{ fill: averageColours[line] }}>
          {text}
        </text>
      </g>
    );
  });
}

/**
 * Eight digits such as 20240131 become 2024-01-31; a label of another form passes unchanged.
 */
const dateText = (label: string): string => label.replace(/^(\d{4})(\d\d)(\d\d)$/, '$1-$2-$3');

/** Candles with their averages above their volume. */
export function KlineLayers({ model, precision, inShares, index }: KlineLayersProps) {
  const { mapped, bodyWidth, mas, volumeMas, priceTicks, volumeTicks, axisLabels } = model;
  // Names the clip of the price averages. They can include bars before the visible ones, whose
  // prices may lie outside the scale, and would else run out of the band.
  const bars = useId();
  const isDense = mapped.length > MOST_CANDLES;
  const trends = (['up', 'down'] as const).map((trend) => ({
    trend,
    ...candlesOf(
      mapped.filter((bar) => bar.trend === trend),
      bodyWidth,
    ),
  }));
  return (
    <>
      <path
        className="trend-chart-grid"
        d={[
          ...[0, 1 / 3, 2 / 3, 1].map((part) => `M0 ${at(BARS_TOP + BARS_HEIGHT * part)}h${WIDTH}`),
          ...[0, 120, 240, WIDTH].map((x) => `M${x} ${BARS_TOP}V${BARS_BOTTOM}`),
          `M0 ${VOLUME_TOP}h${WIDTH}v${VOLUME_HEIGHT}h-${WIDTH}zM0 312h${WIDTH}`,
        ].join('')}
      />
      <clipPath id={bars}>
        <rect y={BARS_TOP} width={WIDTH} height={BARS_HEIGHT} />
      </clipPath>
      {isDense ? (
        <path
          className="trend-chart-closes"
          d={pathThrough(
            mapped,
            mapped.map(({ closeY }) => closeY),
          )}
        />
      ) : (
        <>
          <Legend mas={mas} index={index} />
          {mas.map(({ count, ys }, line) => (
            <path
              key={count}
              d={pathThrough(mapped, ys)}
              fill="none"
              stroke={averageColours[line]}
              clipPath={`url(#${bars})`}
            />
          ))}
          {trends.map(({ trend, wicks, bodies }) => (
            <g key={trend} className={`is-${trend}`}>
              <path className="trend-chart-wicks" d={wicks} />
              <path d={bodies} />
            </g>
          ))}
        </>
      )}
      {trends.map(({ trend, volumes }) => (
        <path key={trend} className={`is-${trend}`} d={volumes} />
      ))}
      {volumeMas.map(({ count, ys }, line) => (
        <path key={count} d={pathThrough(mapped, ys)} fill="none" stroke={averageColours[line]} />
      ))}
      {priceTicks.map(({ y, value }, row) => (
        <text key={y} x="5" y={y + [10, 3, -3][row]}>
          {value.toFixed(precision)}
        </text>
      ))}
      <VolumeTicks ticks={volumeTicks} inShares={inShares} />
      {axisLabels.map((label, place) => {
        // Four labels stand at 0, 120, 240 and 360; the lower limit of 1 keeps a single label from
        // dividing by zero.
        const x = (WIDTH * place) / Math.max(axisLabels.length - 1, 1);
        // A single label counts as the first, not the last, so it is anchored at the left edge.
        const isLast = place > 0 && place === axisLabels.length - 1;
        const anchor = isLast ? 'end' : 'middle';
        return (
          label && (
            <text
              key={x}
              x={x + (place === 0 ? 2 : isLast ? -2 : 0)}
              y="255"
              textAnchor={place === 0 ? 'start' : anchor}
            >
              {dateText(label)}
            </text>
          )
        );
      })}
    </>
  );
}
