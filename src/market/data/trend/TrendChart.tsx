/*
 * Chooses between minute and bar models by the type of history, and stacks their drawings. Points
 * become a model in `useMemo`, the still layers take it in one SVG, and the last minute and the
 * crosshair are drawn in a second one above. Both use the same square of 360 units, so a position
 * means the same place in either. A touch gives an x, `findReading` turns it into a reading, and
 * that feeds the crosshair and the legend of the bars.
 */
import { useId, useMemo, useState } from 'react';
import { translate } from '~/i18n/translate';
import { IconButton } from '~/ui/controls/IconButton';
import type { TradeTimeProfile } from '../calendar/tradeTimeProfile';
import { tradingMarketOf } from '../calendar/tradingSessionCalendar';
import { WIDTH } from './chartPlot';
import { Crosshair } from './Crosshair';
import { KlineLayers } from './KlineLayers';
import { buildKlineModel } from './klineModel';
import { LastMinute, MinuteLayers } from './MinuteLayers';
import { buildMultiDayMinuteModel, minuteModeller } from './minuteModel';
import { findReading } from './readings';
import type { TrendHistory } from './loadTrendHistory';
import { useChartTouch } from './useChartTouch';
import './TrendChart.css';

type TrendChartProps = TrendHistory & {
  /** Of the security, for who listens. */
  name?: string;
  /** A breathing dot marks the last minute. */
  live?: boolean;
  market?: string;
  zoltCode?: string;
  preClose?: number;
  tradeTimeProfile?: TradeTimeProfile | null;
  pricePrecision?: number;
};

/**
 * Limits of the zoom in visible bars; a series shorter than the lower one is shown whole.
 */
const FEWEST_BARS = 20;
const MOST_BARS = 400;
const USUAL_BARS = 50;

/** The price chart: one day, several days or bars, each above its volume. A long press reads a point. */
export function TrendChart({
  name = '',
  live = false,
  market = 'CN',
  zoltCode = '',
  preClose,
  tradeTimeProfile = null,
  pricePrecision = 2,
  ...history
}: TrendChartProps) {
  const { type, points } = history;
  // Unique to each mounted chart, and shared by both SVGs so that the last minute finds the
  // gradient.
  const shade = useId();
  // Stands for the whole series: points added at the end keep it, and with it the zoom, while a
  // series with another beginning counts as other data.
  const firstKey = points.length > 0 ? `${points[0].day}:${points[0].time}` : '';
  const [zoom, setZoom] = useState({ firstKey, count: USUAL_BARS });
  // Other data begins with the usual number of bars again.
  const count = zoom.firstKey === firstKey ? zoom.count : USUAL_BARS;
  // 12 points give 20, 120 give 120 and 1000 give 400, so this is never below the fewest bars.
  const mostBars = Math.min(MOST_BARS, Math.max(FEWEST_BARS, points.length));
  // Rounds before it limits: with 120 points, a wish for 123.4 becomes 120 and one for 7 becomes
  // 20. The key is stored along with the count, or the count would be ignored.
  const zoomTo = (wanted: number) =>
    setZoom({ firstKey, count: Math.max(FEWEST_BARS, Math.min(mostBars, Math.round(wanted))) });

  // React calls `minuteModeller` for the first state and stores the function it returns, so the
  // chart keeps one builder across renders and the memo below isn't upset by a new one.
  const [buildMinutes] = useState(minuteModeller);
  // Null for bars, just as `bars` is null for minutes, so at most one of the two models exists at
  // a time.
  const minutes = useMemo(() => {
    if (type === 'kline') return null;
    const input = { points, market, zoltCode, preClose, profile: tradeTimeProfile };
    return type === 'minute' ? buildMinutes(input) : buildMultiDayMinuteModel(input);
  }, [type, points, market, zoltCode, preClose, tradeTimeProfile, buildMinutes]);
  // Also null when no visible bar has a finite price; the chart then shows its ground without
  // layers, and both zoom buttons are disabled.
  const bars = useMemo(
    () => (type === 'kline' ? buildKlineModel(points, count, preClose) : null),
    [type, points, count, preClose],
  );
  // The count is cut to what can be seen: with 30 points and the usual 50, a gesture starts from
  // 30 and not from bars that don't exist. Minute charts pass null and have no zoom.
  const touch = useChartTouch(type === 'kline' ? { count: Math.min(count, mostBars), zoomTo } : null);
  const reading = touch.point && findReading(touch.point.x, minutes ?? bars, pricePrecision);
  // Undefined for bars and for a day without minutes. The breathing dot takes its place in percent
  // of the drawing, so an x of 90 lies at 25%.
  const last = minutes?.mapped[minutes.mapped.length - 1];
  // Decides the unit in which both kinds of chart write their volume.
  const inShares = tradingMarketOf(market, zoltCode) !== 'FUTURE';

  return (
    <div className="orvex-assets-stock-detail__trend-chart" onClickCapture={touch.swallowClick}>
      <svg
        ref={touch.ref}
        className="orvex-assets-stock-detail__trend-chart-svg"
        viewBox={`0 0 ${WIDTH} ${WIDTH}`}
        role="img"
        aria-label={name && `${name} ${translate('assetsTrendChart')}`}
        style={type === 'kline' ? { touchAction: 'pan-y' } : undefined}
      >
        <rect className="trend-chart-ground" width={WIDTH} height={WIDTH} />
        {minutes && (
          <MinuteLayers
            shade={shade}
            finished={minutes.finished}
            ticks={minutes.ticks}
            volumeTicks={minutes.volumeTicks}
            axisTimeLabels={minutes.axisTimeLabels}
            precision={pricePrecision}
            inShares={inShares}
          />
        )}
        {bars && (
          <KlineLayers
            model={bars}
            precision={pricePrecision}
            inShares={inShares}
            index={reading?.index ?? null}
          />
        )}
      </svg>
      {/* A layer of its own: the browser would else paint the whole day anew for each push, and for each move of a
          finger that reads. */}
      <svg
        className="orvex-assets-stock-detail__trend-chart-svg trend-chart-moving"
        viewBox={`0 0 ${WIDTH} ${WIDTH}`}
        aria-hidden
      >
        {minutes && <LastMinute model={minutes} shade={shade} />}
        {touch.point && reading && <Crosshair x={touch.point.x} reading={reading} isKline={!!bars} />}
      </svg>
      {live && type === 'minute' && last && (
        // Apart from the drawing, which would else be painted anew sixty times a second.
        <span
          className="orvex-assets-stock-detail__trend-breath"
          style={{ left: `${(last.x / WIDTH) * 100}%`, top: `${(last.y / WIDTH) * 100}%` }}
        />
      )}
      {type === 'kline' && (
        <div className="orvex-assets-stock-detail__trend-zoom">
          <IconButton
            className="orvex-assets-stock-detail__trend-zoom-btn"
            icon="add"
            label={translate('assetsTrendZoomIn')}
            disabled={!bars || count <= FEWEST_BARS || points.length <= FEWEST_BARS}
            onClick={() => zoomTo(count - 10)}
          />
          <IconButton
            className="orvex-assets-stock-detail__trend-zoom-btn"
            icon="minus"
            label={translate('assetsTrendZoomOut')}
            disabled={!bars || count >= MOST_BARS || count >= points.length}
            onClick={() => zoomTo(count + 10)}
          />
        </div>
      )}
    </div>
  );
}
