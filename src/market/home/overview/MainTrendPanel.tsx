/*
 * Draws the minute trend of one fixed index, and under it the turnover of the whole market, so far
 * and predicted. Both have their own source here, whatever the reader has chosen. The rows of the
 * chosen indices only help out: with a price while the chart has no points, and with the market's
 * row when the own list lacks it.
 */
import { useTranslation } from 'react-i18next';
import { type IndexQuoteRow, trendOfRate } from '~/market/data/lists/listRows';
import { useLiveIndexList } from '~/market/data/lists/useLiveIndexList';
import { TrendText } from '~/market/data/quotes/TrendText';
import { TrendChart } from '~/market/data/trend/TrendChart';
import { useStockTrend } from '~/market/data/trend/useStockTrend';
import { Card } from '~/ui/cards/Card';
import { SectionHeader } from '~/ui/cards/SectionHeader';
import './MainTrendPanel.css';
import { turnoverText } from './turnoverText';

const MAIN_INDEX = '000001.SH';
const WHOLE_MARKET = '881001.QZ';
/**
 * Stands outside the component so that the hook gets the same array at each render.
 */
const WHOLE_MARKET_ONLY = [WHOLE_MARKET];

/**
 * Without a row the trend is flat, both amounts reach turnoverText as undefined, and the delta is
 * left out.
 */
function TurnoverRow({ row }: { row?: IndexQuoteRow }) {
  const { t } = useTranslation();
  const { trend = 'flat', turnover, predictedTurnover, predictedTurnoverDelta: delta } = row ?? {};
  // The word carries the sign, so the amount is written without one: with the direction 'down', a
  // delta of -300 shows the word for a decrease and the text for 300. A flat delta has no word,
  // but its amount is still drawn.
  const direction = trendOfRate(delta);
  const word = {
    up: t('assetsMarketTurnoverIncrease'),
    down: t('assetsMarketTurnoverDecrease'),
    flat: '',
  }[direction];
  return (
    <p className="main-trend__turnover">
      <span>
        {t('assetsMarketTurnoverLabel')}
        <TrendText trend={trend}>{turnoverText(turnover, '万亿')}</TrendText>
      </span>
      <span>
        {t('assetsMarketPredictedTurnoverLabel')}
        <TrendText trend={trend}>{turnoverText(predictedTurnover, '万亿')}</TrendText>
        {typeof delta === 'number' && (
          <TrendText trend={direction} className="main-trend__delta">
            {word + turnoverText(Math.abs(delta), '亿')}
          </TrendText>
        )}
      </span>
    </p>
  );
}

interface MainTrendPanelProps {
  /** Of the chosen indices. */
  rows: readonly IndexQuoteRow[];
  onOpen: (zoltCode: string) => void;
}

/** The main index minute by minute, and what the whole market trades. */
export function MainTrendPanel({ rows, onOpen }: MainTrendPanelProps) {
  const { t } = useTranslation();
  // Status and error are taken out because the rest is spread into TrendChart, which is not to get
  // them. The flag isLive goes there too, under the name 'live'.
  const { status: _status, error: _error, isLive, ...trend } = useStockTrend(MAIN_INDEX, 'minute');
  const whole = useLiveIndexList(WHOLE_MARKET_ONLY).rows;
  const rowOf = (code: string, list = rows) => list.find(({ zoltCode }) => zoltCode === code);
  // An empty frame stands around the present level.
  const level = trend.points.length > 0 ? null : rowOf(MAIN_INDEX)?.price;
  return (
    <Card>
      <SectionHeader title={t('assetsMarketMainTrendTitle')} />
      <button type="button" className="main-trend__chart" onClick={() => onOpen(MAIN_INDEX)}>
        <TrendChart
          {...trend}
          name={t('assetsMarketIndexSSE')}
          zoltCode={MAIN_INDEX}
          live={isLive}
          preClose={level ?? undefined}
        />
      </button>
      <TurnoverRow row={rowOf(WHOLE_MARKET, whole) ?? rowOf(WHOLE_MARKET)} />
    </Card>
  );
}
