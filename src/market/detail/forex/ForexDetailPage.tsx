import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import type { ScreenProps } from '~/app/base/RouteEntry';
import { FigureGrid } from '~/market/cards/business/parts/FigureGrid';
import { loadForexHistory } from '~/market/data/api/loadForexHistory';
import { signedPercentText, trendOfPercent } from '~/market/data/lists/listRows';
import { NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';
import { TrendText } from '~/market/data/quotes/TrendText';
import { Card } from '~/ui/cards/Card';
import { SectionHeader } from '~/ui/cards/SectionHeader';
import { IconButton } from '~/ui/controls/IconButton';
import { Tabs } from '~/ui/controls/Tabs';
import { LoadState } from '~/ui/load/LoadState';
import { useLoad } from '~/ui/load/useLoad';
import { useOpenOverChat } from '~/ui/useOpenNerStock';
import { usePublishedContext } from '../context/usePublishedContext';
import { useWatchlistToggle } from '../documents/useWatchlistToggle';
import { SecurityPage } from '../page/SecurityPage';
import { ForexChart } from './ForexChart';
import './ForexDetailPage.css';
import { type ForexQuote, useForexQuotes } from './forexQuoteRow';
import {
  FOREX_PAIRS,
  forexPeriods,
  invertedUnits,
  parseColumnSeries,
  relatedForexPairs,
  splitPriceTail,
  USUAL_PERIOD,
} from './forexUtils';

const ratioText = (ratio: number | null) => signedPercentText(ratio === null ? null : ratio * 100);

function Price({ quote: { latest, precision, trend } }: { quote: ForexQuote }) {
  const { main, tail } = splitPriceTail(latest, precision);
  return (
    <TrendText trend={trend} className="forex-price">
      {main}
      {tail && <small>{tail}</small>}
    </TrendText>
  );
}

/** Of a pair whose name says the reverse of its rate. */
function Unit({ quote: { zoltCode, latest, precision } }: { quote: ForexQuote }) {
  const units = invertedUnits(zoltCode);
  if (!units) return null;
  const rate = latest?.toFixed(precision) ?? NO_VALUE;
  return <span className="forex-unit">{`${units} ${zoltCode.slice(3, 6)} = ${rate} CNY`}</span>;
}

/** Yuan for the foreign money, and what it was worth before. */
function Figures({ quote }: { quote: ForexQuote }) {
  const { t } = useTranslation();
  const { precision } = quote;
  const rate = (value: number | null) => value?.toFixed(precision) ?? NO_VALUE;
  const change = (ratio: number | null) => (
    <TrendText trend={trendOfPercent(ratio === null ? null : ratio * 100)}>{ratioText(ratio)}</TrendText>
  );
  const figures = [
    { label: t('assetsForexPreviousClose'), value: rate(quote.previousClose) },
    { label: t('assetsForexChange6M'), value: change(quote.changeSixMonths) },
    { label: t('assetsForexHigh52W'), value: rate(quote.high52Weeks) },
    { label: t('assetsForexChangePercent'), value: change(quote.changePercent) },
    { label: t('assetsForexChange1Y'), value: change(quote.changeOneYear) },
    { label: t('assetsForexLow52W'), value: rate(quote.low52Weeks) },
  ];
  return <FigureGrid columns={3} figures={figures} />;
}

const loadPoints = async (code: string, days: number) =>
  parseColumnSeries(await loadForexHistory(code, days), code);

function RelatedPair({ quote, onOpen }: { quote: ForexQuote; onOpen: (zoltCode: string) => void }) {
  const { t } = useTranslation();
  const { zoltCode, name, trend, changeOneYear } = quote;
  const points = useLoad(`year ${zoltCode}`, () => loadPoints(zoltCode, USUAL_PERIOD.days)).data;
  return (
    <button type="button" className="forex-related" onClick={() => onOpen(zoltCode)}>
      <span className="forex-related__name">{name || zoltCode}</span>
      <Price quote={quote} />
      <span className="forex-related__change">
        {t('assetsForexNearYear')}
        <TrendText trend={changeOneYear ? (changeOneYear > 0 ? 'up' : 'down') : trend}>
          {ratioText(changeOneYear)}
        </TrendText>
      </span>
      <span className="forex-related__line" aria-hidden>
        {points && <ForexChart points={points} isCompact />}
      </span>
      <Unit quote={quote} />
    </button>
  );
}

/** A currency against the renminbi. */
export function ForexDetailPage({
  zoltCode,
  pageActive = true,
  preserveChatSession = false,
}: ScreenProps & { zoltCode: string }) {
  const { t } = useTranslation();
  const openOverChat = useOpenOverChat();
  const openPair = (code: string) => openOverChat(`/assets/stock/${encodeURIComponent(code)}`);
  const [periodKey, setPeriodKey] = useState(USUAL_PERIOD.key);
  const { days } = forexPeriods.find(({ key }) => key === periodKey) ?? USUAL_PERIOD;
  const related = relatedForexPairs(FOREX_PAIRS, zoltCode);
  const [quote, ...others] = useForexQuotes([zoltCode, ...related]).quotes;
  const { inWatchlist, loading, toggle } = useWatchlistToggle(zoltCode, 'assets-forex-detail');
  const history = useLoad(`${zoltCode} ${days}`, () => loadPoints(zoltCode, days));
  // The line of the last period stays until the next one is there.
  const [points, setPoints] = useState(history.data);
  if (history.data && history.data !== points) setPoints(history.data);
  const contextBlock = [
    'securityType: forex',
    `zoltCode: ${zoltCode}`,
    `name: ${quote.name || zoltCode}`,
    `latest: ${quote.latest ?? NO_VALUE}`,
    `changePercent: ${ratioText(quote.changePercent)}`,
    `changeSixMonths: ${ratioText(quote.changeSixMonths)}`,
    `changeOneYear: ${ratioText(quote.changeOneYear)}`,
    `period: ${periodKey}`,
  ].join('\n');
  usePublishedContext(preserveChatSession ? '' : zoltCode, quote.name, contextBlock);

  return (
    <SecurityPage
      title={quote.name || zoltCode}
      subtitle={quote.name && zoltCode}
      template="forex"
      pageActive={pageActive}
      preserveChatSession={preserveChatSession}
    >
      <div className="forex-head">
        <Price quote={quote} />
        <IconButton
          icon="star"
          label={t(inWatchlist ? 'assetsStockDetailUnwatch' : 'assetsStockDetailWatch')}
          aria-pressed={inWatchlist}
          disabled={loading}
          className="forex-head__watch"
          onClick={toggle}
        />
      </div>
      <Unit quote={quote} />
      <Card className="forex-card">
        <Figures quote={quote} />
      </Card>
      <Card className="forex-card forex-card--chart">
        <Tabs
          label={t('assetsTrendChart')}
          tabs={forexPeriods.map(({ key, labelKey }) => ({ id: key, label: t(labelKey) }))}
          chosen={periodKey}
          onChoose={setPeriodKey}
        />
        {points && <ForexChart points={points} />}
        <LoadState
          of={{ ...history, data: points }}
          waiting={t('assetsLoading')}
          failed={t('assetsError')}
          isLine
        />
      </Card>
      <section className="forex-card">
        <SectionHeader title={t('assetsForexRecommended')} />
        <div className="forex-related-grid">
          {others.map((other) => (
            <RelatedPair key={other.zoltCode} quote={other} onOpen={openPair} />
          ))}
        </div>
      </section>
    </SecurityPage>
  );
}
