/*
 * Lays out the American market pane: index cards, boards, fund cards and the stock ranking. Every
 * section reports a tapped security through the same callback, which hands the code and the list
 * it stood in to useOpenFromList. The cards subscribe to live quotes by code and draw a minute
 * line whose slots follow the security's own trading session.
 */
import { useCallback } from 'react';
import { useTranslation } from 'react-i18next';
import { chartMarketKey, securityMarketOf } from '~/market/data/calendar/securityKind';
import { lastSlotIndex, slotIndexOfTime } from '~/market/data/calendar/tradingSessionCalendar';
import { useLiveIndexList } from '~/market/data/lists/useLiveIndexList';
import { NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';
import { buildMinuteLine } from '~/market/data/trend/buildMinuteLine';
import type { Listed } from '../listed';
import '../marketPanes.css';
import { type BuildLine, MinuteLine } from '../MinuteLine';
import { QuoteCard } from '../QuoteCard';
import { QuoteCards } from '../QuoteCards';
import { UsBoards } from './UsBoards';
import { useOpenFromList } from '../useOpenFromList';
import { US_ETFS, US_INDICES, usPriceText } from './usRows';
import { UsStockRanking } from './UsStockRanking';

/**
 * The market is worked out from the code alone. Position and width must use the same market and
 * code, or the line would end at the wrong place. Being defined outside the component, the
 * function stays the same one on every render.
 */
const buildUsSparkline: BuildLine = (points, code) => {
  const market = chartMarketKey(securityMarketOf(undefined, code), code);
  return buildMinuteLine(points, {
    slotOf: (time) => slotIndexOfTime(time, market, code),
    lastSlot: lastSlotIndex(market, code),
  });
};

interface UsQuotesProps {
  title: string;
  items: readonly Listed[];
  active: boolean;
  onOpen: (code: string, list: readonly Listed[]) => void;
}

/**
 * The fixed items decide which cards appear and in what order; live rows are matched by code and
 * only fill them in. Until a row arrives, a card shows the item's own name, flat, with no change.
 */
function UsQuotes({ title, items, active, onOpen }: UsQuotesProps) {
  const { rows } = useLiveIndexList(items.map(({ code }) => code));
  return (
    <QuoteCards title={title}>
      {items.map(({ code, name }) => {
        const row = rows.find(({ zoltCode }) => zoltCode === code);
        const trend = row?.trend ?? 'flat';
        return (
          <QuoteCard
            key={code}
            name={row?.name || name}
            price={usPriceText(row?.price)}
            splitsPrice
            changes={[row?.changeText ?? NO_VALUE, row?.changeRateText ?? NO_VALUE]}
            trend={trend}
            onOpen={() => onOpen(code, items)}
          >
            <MinuteLine code={code} trend={trend} active={active} build={buildUsSparkline} staysLive />
          </QuoteCard>
        );
      })}
    </QuoteCards>
  );
}

/** America: indices, boards with their strongest shares, funds and rankings. */
export function UsMarketPane({ active = true }: { active?: boolean }) {
  const { t } = useTranslation();
  const openFromList = useOpenFromList('market-us');
  // The list defaults to an empty one because UsBoards passes only a code, while the other
  // sections pass their list too.
  const open = useCallback(
    (code: string, list: readonly Listed[] = []) => openFromList(code, list, '美股市场'),
    [openFromList],
  );
  return (
    <div className="market-pane stock-home-us">
      <UsQuotes title={t('stockHomeMarketUsIndex')} items={US_INDICES} active={active} onOpen={open} />
      <UsBoards onOpen={open} />
      <UsQuotes title={t('stockHomeMarketUsEtf')} items={US_ETFS} active={active} onOpen={open} />
      <UsStockRanking active={active} onOpen={open} />
    </div>
  );
}
