/*
 * Draws periods as bars, stacked where they have segments, with a ratio as a line over them, from
 * a model that gives positions in per cent of the plot. The svg is stretched to its box without
 * keeping its proportions, so texts, points and the tooltip are HTML laid over it at the same
 * percentages. The model's `shown` list ties the parts together: bars, totals and period labels
 * follow its order. A press yields an index into that list, which brings up the crosshair and the
 * caller's tooltip.
 */
import { Fragment, type ReactNode, useMemo } from 'react';
import { type BarLineGroup, buildBarLineModel, spreadTotals } from './barLineModel';
import './ChartReading.css';
import './FinancialBarLineChart.css';
import { useChartPress } from './useChartPress';

/**
 * In units of the view box, which is 100 wide. Bar centres spread from 10 to 90, so 23 periods
 * stand 3.64 apart and just fit, while 24 stand 3.48 apart and overlap.
 */
const BAR_WIDTH = 3.6;
/** Further right the tooltip opens to the left. */
const TOOLTIP_TURNS = 62;
/** The quarters of a year, the first one darkest. */
const SEGMENT_COLORS = ['#4672f6', '#7596f9', '#a2b8fa', '#d1dcfd'];
const FORECAST_COLOR = '#41cee7';

/**
 * A forecast has one colour for all its segments. Otherwise the colours repeat after the fourth,
 * so segment 4 is painted like segment 0.
 */
const usualColor = ({ forecast }: BarLineGroup, segment: number) =>
  forecast ? FORECAST_COLOR : SEGMENT_COLORS[segment % SEGMENT_COLORS.length];

/** Every second one, and the last. */
const showsUsually = (index: number, groups: readonly unknown[]) =>
  index % 2 === 0 || index === groups.length - 1;

interface FinancialBarLineChartProps<Tooltip> {
  /**
   * Left out or empty, the chart still draws both axes, from 0 to 1, without bars or a line.
   */
  groups?: readonly BarLineGroup<Tooltip>[];
  ariaLabel: string;
  barLabel: string;
  lineLabel: string;
  formatAxisValue: (value: number) => string;
  formatLineAxisValue: (value: number) => string;
  /**
   * The length of this text also decides whether neighbouring totals move apart, so a longer
   * format can shift numbers away from their bars.
   */
  formatBarValue: (total: number) => string;
  /** Shown while a finger is on the period. */
  renderTooltip: (group: BarLineGroup<Tooltip>) => ReactNode;
  /**
   * With `barBaseline` 'axis-min' a bar is a single piece, so `segment` is then 0 whatever the
   * group's segments are.
   */
  getSegmentColor?: (group: BarLineGroup<Tooltip>, segment: number) => string;
  showXLabel?: (index: number, groups: readonly BarLineGroup<Tooltip>[]) => boolean;
  /** Another name by which style sheets know the parts. */
  legacyPrefix?: string;
  /** Both axes reach down, or up, to zero. */
  includeZero?: boolean;
  /** Bars begin at zero, or at the bottom of the axis. */
  barBaseline?: 'zero' | 'axis-min';
}

const percent = (value: number) => `${value}%`;

/** Amounts by period as bars, and a ratio above them as a line with an axis of its own. */
export function FinancialBarLineChart<Tooltip>({
  groups = [],
  ariaLabel,
  barLabel,
  lineLabel,
  formatAxisValue,
  formatLineAxisValue,
  formatBarValue,
  renderTooltip,
  getSegmentColor = usualColor,
  showXLabel = showsUsually,
  legacyPrefix = '',
  includeZero = true,
  barBaseline = 'zero',
}: FinancialBarLineChartProps<Tooltip>) {
  // The options are listed one by one because the object holding them is new at each drawing. The
  // memo helps only while the caller passes the same `groups` array.
  const model = useMemo(
    () => buildBarLineModel(groups, { includeZero, barBaseline }),
    [groups, includeZero, barBaseline],
  );
  const { pressed, pressProps } = useChartPress(model.shown.map(({ x }) => x));
  // Parallel to `model.shown`, with null where a total isn't finite, so the same index finds a bar
  // and its number.
  const totals = spreadTotals(model.shown, formatBarValue);
  // Also undefined when the index lies past the end of a list that has become shorter; then
  // neither crosshair nor tooltip is drawn.
  const read = pressed === null ? undefined : model.shown[pressed];
  // With the prefix "old", the part "svg" becomes "financial-bar-line__svg old-svg"; with an empty
  // prefix only the first name remains.
  const named = (part: string) => `financial-bar-line__${part}${legacyPrefix && ` ${legacyPrefix}-${part}`}`;

  return (
    <div
      className={`orvex-assets-stock-detail__financial-bar-line${legacyPrefix && ` ${legacyPrefix}-chart`}`}
    >
      <div className={named('y-labels')}>
        {model.barTicks.map(({ value, y }) => (
          <span key={y} style={{ top: percent(y) }}>
            {formatAxisValue(value)}
          </span>
        ))}
      </div>
      <div className="financial-bar-line__plot">
        <svg
          className={named('svg')}
          viewBox="0 0 100 100"
          preserveAspectRatio="none"
          role="img"
          aria-label={ariaLabel}
          {...pressProps}
        >
          {model.barTicks.map(({ y }) => (
            <line key={y} className="financial-bar-line__grid" x1="0" x2="100" y1={y} y2={y} />
          ))}
          {read && <line className="financial-bar-line__crosshair" x1={read.x} x2={read.x} y1="4" y2="96" />}
          {model.shown.map(({ group, x, stack }) =>
            stack.map(({ y, height }, segment) => (
              <rect
                key={`${x}:${segment}`}
                x={x - BAR_WIDTH / 2}
                y={y}
                width={BAR_WIDTH}
                height={height}
                fill={getSegmentColor(group, segment)}
              />
            )),
          )}
          {model.pieces.map((piece) => (
            <polyline
              key={piece[0].x}
              className="financial-bar-line__line"
              points={piece.map(({ x, y }) => `${x},${y}`).join(' ')}
            />
          ))}
        </svg>
        {model.shown.map(({ group, x, point }, index) => (
          <Fragment key={x}>
            {point !== null && (
              <i className={named('point')} style={{ left: percent(x), top: percent(point) }} />
            )}
            {totals[index] && (
              <span
                className={`${named('value')}${group.total < 0 ? ' is-negative' : ''}`}
                style={{ left: percent(x), top: percent(totals[index].y) }}
              >
                {totals[index].text}
              </span>
            )}
          </Fragment>
        ))}
        {read && (
          <div
            className={`chart-reading ${named('tooltip')}${read.x > TOOLTIP_TURNS ? ' is-align-right' : ''}`}
            style={{ left: percent(read.x) }}
            role="status"
          >
            {renderTooltip(read.group)}
          </div>
        )}
        <div className={named('x-labels')}>
          {model.shown.map(({ group, x }, index) => {
            // A hidden label keeps its empty span. By default six periods show the labels 0, 2, 4
            // and 5.
            const isShown = showXLabel(index, groups);
            return (
              <span key={x} style={{ left: percent(x) }} aria-hidden={!isShown}>
                {isShown && group.label}
              </span>
            );
          })}
        </div>
      </div>
      <div className={named('right-labels')}>
        {model.lineTicks.map(({ value, y }) => (
          <span key={y} style={{ top: percent(y) }}>
            {formatLineAxisValue(value)}
          </span>
        ))}
      </div>
      <div className={named('legend')}>
        <i className="is-bar" />
        {barLabel}
        <i className="is-line" />
        {lineLabel}
      </div>
    </div>
  );
}
