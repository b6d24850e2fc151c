/*
 * Puts the Hong Kong page together: a strip of index cards, the intraday chart with its breadth
 * summary, the sector pages and the hot items. Two live sources feed it: the index list gives the
 * strip its prices and changes, while a statement from hkRows gives names, share counts and
 * turnover to the chart card. If that statement is refused, the pane asks again with fewer
 * columns. Opening an index passes the strip as its list; sectors and hot items open with an empty
 * one.
 */
import { useCallback, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { slotIndexOfTime } from '~/market/data/calendar/tradingSessionCalendar';
import { useLiveIndexList } from '~/market/data/lists/useLiveIndexList';
import { useLiveQueryRows } from '~/market/data/lists/useLiveQueryRows';
import { formatQuoteNumber, NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';
import { TrendText } from '~/market/data/quotes/TrendText';
import { buildMinuteLine } from '~/market/data/trend/buildMinuteLine';
import { Card } from '~/ui/cards/Card';
import { HkBreadthSummary } from './HkBreadthSummary';
import { HkHotCards } from './HkHotCards';
import { HkIntradayChart } from './HkIntradayChart';
import './HkMarketPane.css';
import { HK_STRIP_INDICES, hkIndexStatement, readHkIndex, SOUTHBOUND } from './hkRows';
import { HkSectorPages } from './HkSectorPages';
import '../marketPanes.css';
import { type BuildLine, MinuteLine } from '../MinuteLine';
import { QuoteCard } from '../QuoteCard';
import { useOpenFromList } from '../useOpenFromList';

const STRIP_CODES = HK_STRIP_INDICES.map(({ code }) => code);

/**
 * Places a time in Hong Kong's session. buildHkSparkline takes the largest slot among its points
 * as the right edge, with 0 as the floor for an empty list or times that give negative slots.
 */
const slotOf = (time: string) => slotIndexOfTime(time, 'HK');

/** Reaches the right edge at the latest minute, however early in the day. */
export const buildHkSparkline: BuildLine = (points) =>
  buildMinuteLine(points, { slotOf, lastSlot: Math.max(0, ...points.map(({ time }) => slotOf(time))) });

/** Hong Kong: its indices, how broadly the market moves, and what people talk about. */
export function HkMarketPane({ active = true }: { active?: boolean }) {
  const { t } = useTranslation();
  const openFromList = useOpenFromList('market-hk');
  const strip = useLiveIndexList(STRIP_CODES).rows;
  // Starts with the full statement and can only go from true to false. The switch below is made
  // during render, which React allows for a component's own state; the `isExtended` test keeps it
  // from repeating. The shorter statement leaves out the counts and the net turnover that
  // HkBreadthSummary reads.
  const [isExtended, setIsExtended] = useState(true);
  const { rows, isRefused } = useLiveQueryRows(hkIndexStatement(isExtended), readHkIndex);
  // Some gateways lack the columns. All other failures pass.
  if (isExtended && isRefused && rows.length === 0) setIsExtended(false);
  // Undefined until the row is there. For the chart's `mainName` that matters, because undefined
  // lets its default name apply.
  const rowOf = (code: string) => rows.find(({ zoltCode }) => zoltCode === code);
  const openIndex = (code: string) => openFromList(code, HK_STRIP_INDICES, '港股市场');
  // Shared by the sector pages and the hot cards, whose codes don't belong to the strip's list.
  const openAlone = useCallback((code: string) => openFromList(code, [], '港股市场'), [openFromList]);
  return (
    <div className="market-pane stock-home-hk">
      <div className="stock-home-hk__strip">
        {HK_STRIP_INDICES.map(({ code, name }) => {
          // Comes from the index list, not from `rows`, so a refused statement doesn't touch the
          // strip. The change rate stands beside the name, which is why `changes` is empty.
          const row = strip.find(({ zoltCode }) => zoltCode === code);
          const trend = row?.trend ?? 'flat';
          return (
            <QuoteCard
              key={code}
              name={
                <TrendText trend={trend} className="stock-home-hk__name">
                  <span>{row?.name || name}</span>
                  <span>{row?.changeRateText ?? NO_VALUE}</span>
                </TrendText>
              }
              price={formatQuoteNumber(row?.price, 'price')}
              splitsPrice
              changes={[]}
              trend={trend}
              onOpen={() => openIndex(code)}
            >
              <MinuteLine code={code} trend={trend} active={active} build={buildHkSparkline} staysLive />
            </QuoteCard>
          );
        })}
      </div>
      <Card>
        <HkIntradayChart
          mainName={rowOf('HSI.HI')?.name}
          overlayNames={{ tech: rowOf('HSTECH.HI')?.name, bio: rowOf('HSBIO.HI')?.name }}
        />
        <HkBreadthSummary main={rowOf('HSI.HI')} southbound={rowOf(SOUTHBOUND)} />
      </Card>
      <HkSectorPages label={t('stockHomeMarketHkConcept')} onOpen={openAlone} />
      <HkHotCards onOpen={openAlone} />
    </div>
  );
}
