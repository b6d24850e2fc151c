/*
 * Shows the same set of index quotes twice, as bubbles on a world map and as cards grouped by
 * region. GlobalMarketPane subscribes once for the whole code list, indexes the rows by code and
 * hands them down, so a bubble and a card for one index read the same row. A tap in either place
 * goes through one shared callback, which opens the index together with the full list. The cards
 * also draw a minute line, and `active` reaches only those lines, not the quote subscription.
 */
import { memo, useCallback } from 'react';
import { useTranslation } from 'react-i18next';
import type { IndexQuoteRow } from '~/market/data/lists/listRows';
import { useLiveIndexList } from '~/market/data/lists/useLiveIndexList';
import { NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';
import { TrendText } from '~/market/data/quotes/TrendText';
import { buildIndexSparkline } from '~/market/data/trend/buildIndexSparkline';
import { useTextScale } from '~/ui/useTextScale';
import {
  GLOBAL_MAP_BUBBLES,
  GLOBAL_MARKET_CODES,
  GLOBAL_MARKET_LIST,
  GLOBAL_MARKET_SECTIONS,
} from './globalMarkets';
import './GlobalMarketPane.css';
import type { Listed } from '../listed';
import '../marketPanes.css';
import { type BuildLine, MinuteLine } from '../MinuteLine';
import { QuoteCard } from '../QuoteCard';
import { QuoteCards } from '../QuoteCards';
import { useOpenFromList } from '../useOpenFromList';
import worldMap from './worldMap.svg';

/**
 * Drops the code argument, since the shape depends on the points and the trading profile alone;
 * null means there is no line to draw.
 */
const buildLine: BuildLine = (points, _code, profile) => buildIndexSparkline(points, profile)?.line ?? null;

interface GlobalIndexCardProps {
  item: Listed;
  /**
   * Missing until the live list has a row for this code; the card then shows the listed name,
   * NO_VALUE and a flat trend.
   */
  row?: IndexQuoteRow;
  active: boolean;
  onOpen: (code: string) => void;
}

/**
 * Memoized so that a new quote for one index need not redraw the other cards. That works only
 * while `onOpen` keeps its identity, which is why the pane wraps it in useCallback; the inner
 * arrow that adds the code is made in here and doesn't disturb it.
 */
const GlobalIndexCard = memo(function GlobalIndexCard({ item, row, active, onOpen }: GlobalIndexCardProps) {
  const trend = row?.trend ?? 'flat';
  return (
    <QuoteCard
      name={row?.name || item.name}
      price={row?.priceText ?? NO_VALUE}
      splitsPrice
      changes={[row?.changeText ?? NO_VALUE, row?.changeRateText ?? NO_VALUE]}
      trend={trend}
      onOpen={() => onOpen(item.code)}
    >
      <MinuteLine code={item.code} trend={trend} active={active} build={buildLine} staysLive />
    </QuoteCard>
  );
});

interface GlobalMarketMapProps {
  rowOf: (code: string) => IndexQuoteRow | undefined;
  onOpen: (code: string) => void;
}

function GlobalMarketMap({ rowOf, onOpen }: GlobalMarketMapProps) {
  // The map doesn't grow with the text, and its bubbles stand close together.
  const fontSize = `calc(var(--orvex-size-caption) / ${useTextScale()})`;
  return (
    <div className="global-map" style={{ backgroundImage: `url("${worldMap}")` }}>
      {GLOBAL_MAP_BUBBLES.map(({ zoltCode, name, x, y }) => {
        // Positions become percentages of the 393 by 280 frame, so bubbles keep their place at any
        // rendered size: x 80 and y 25 give about 20.4% and 8.9%.
        const row = rowOf(zoltCode);
        return (
          <button
            key={zoltCode}
            type="button"
            className={`global-map__bubble is-${row?.trend ?? 'flat'}`}
            style={{ left: `${(x / 393) * 100}%`, top: `${(y / 280) * 100}%`, fontSize }}
            onClick={() => onOpen(zoltCode)}
          >
            <span>{name}</span>
            <TrendText trend={row?.trend ?? 'flat'}>{row?.changeRateText ?? NO_VALUE}</TrendText>
          </button>
        );
      })}
    </div>
  );
}

/** The world's indices, on a map and by region. */
export function GlobalMarketPane({ active = true }: { active?: boolean }) {
  const { t } = useTranslation();
  const openFromList = useOpenFromList('market-global');
  const { rows } = useLiveIndexList(GLOBAL_MARKET_CODES);
  // Rebuilt on each render from the current rows; both the map and the cards look up by exact
  // code.
  const byCode = new Map(rows.map((row) => [row.zoltCode, row]));
  // Passes the whole market list whichever index was tapped, so the order there is that of
  // GLOBAL_MARKET_CODES, not that of the region.
  const open = useCallback(
    (code: string) => openFromList(code, GLOBAL_MARKET_LIST, '全球市场'),
    [openFromList],
  );
  return (
    <div className="market-pane global-tab">
      <GlobalMarketMap rowOf={(code) => byCode.get(code)} onOpen={open} />
      {GLOBAL_MARKET_SECTIONS.map(({ key, titleKey, items }) => (
        <QuoteCards key={key} title={t(titleKey)}>
          {items.map((item) => (
            <GlobalIndexCard
              key={item.code}
              item={item}
              row={byCode.get(item.code)}
              active={active}
              onOpen={open}
            />
          ))}
        </QuoteCards>
      ))}
    </div>
  );
}
