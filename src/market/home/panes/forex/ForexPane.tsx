/*
 * Draws the forex pane: a bank rate panel on top, then two groups of quote cards. One call for
 * live quotes at the top feeds the same rows to all cards, and a card picks out its own pair by
 * code. Renminbi pairs show the change and the line of a year, international ones those of the
 * day. The active flag is handed down to the panel and the cards, and decides here whether quotes
 * are asked for.
 */
import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import type { QuoteRow } from '~/assets/webdataclient/HalvoWebDataClient';
import { loadForexHistory } from '~/market/data/api/loadForexHistory';
import { useQueryLanguageKey } from '~/market/data/client/useQueryLanguageKey';
import { signedPercentText, trendOfRate } from '~/market/data/lists/listRows';
import { cellNumber, cellText, normalizeCode, readColumn, type Trend } from '~/market/data/quotes/quoteCells';
import { NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';
import { useLiveQuotes } from '~/market/data/quotes/useLiveQuotes';
import { parseForexQuote } from '~/market/detail/forex/forexQuoteRow';
import { parseColumnSeries, splitPriceTail } from '~/market/detail/forex/forexUtils';
import { useLoad } from '~/ui/load/useLoad';
import type { Listed } from '../listed';
import '../marketPanes.css';
import { PaneDayLine, type PaneLook, PaneSparkline, placesInTurn } from '../PaneSparkline';
import { QuoteCard } from '../QuoteCard';
import { QuoteCards } from '../QuoteCards';
import { signedText } from '../sectorMembers';
import { useOpenFromList } from '../useOpenFromList';
import { useWantedLine } from '../useWantedLine';
import { BestBankRatePanel } from './BestBankRatePanel';
import { CNY_FOREX_PAIRS, INTERNATIONAL_FOREX_PAIRS } from './forexPairs';

/**
 * Both kinds of card draw with these sizes. Where prices are equal the span is half a percent of
 * the price, so 7.2 gives 0.036; a price of 0 would give a span of 0, and the 1 takes its place.
 */
const LOOK: PaneLook = {
  width: 100,
  height: 30,
  margin: 3,
  marginTop: 4,
  spanOfEqual: (price) => 0.005 * Math.abs(price) || 1,
  shade: 0.2,
};
const CODES = [...CNY_FOREX_PAIRS, ...INTERNATIONAL_FOREX_PAIRS].map(({ code }) => code);
/**
 * Kept outside the component so that an inactive pane passes the same empty array at each render,
 * not a new one that would look like a change.
 */
const NO_CODES: string[] = [];
const YEAR = 250;

/** A pair's last year. */
function ForexYearLine({ code, trend, active }: { code: string; trend: Trend; active: boolean }) {
  const { ref, isWanted } = useWantedLine<HTMLSpanElement>(active);
  // The key holds the code, so that the years of different pairs are told apart; until the line is
  // wanted it is false.
  const { data } = useLoad(isWanted && `year of ${code}`, async () =>
    parseColumnSeries(await loadForexHistory(code, YEAR), code),
  );
  const places = useMemo(() => placesInTurn((data ?? []).map(({ value }) => value)), [data]);
  return (
    <span ref={ref}>
      <PaneSparkline places={places} look={LOOK} trend={trend} />
    </span>
  );
}

interface CardProps {
  pair: Listed;
  rows: readonly QuoteRow[];
  active: boolean;
  onOpen: (code: string) => void;
}

/** Money against the renminbi, as it did over a year. */
function CnyPairCard({ pair: { code, name }, rows, active, onOpen }: CardProps) {
  const { t } = useTranslation();
  // The year's change comes as a fraction: 0.012 is shown as 1.2 percent. Null is kept apart
  // because null * 100 is 0 in JavaScript, which would pass a missing change off as none.
  const { latest, precision, changeOneYear } = parseForexQuote(rows, code);
  const { main, tail } = splitPriceTail(latest, precision);
  const percent = changeOneYear === null ? null : changeOneYear * 100;
  const trend = trendOfRate(changeOneYear);
  return (
    <QuoteCard
      name={name}
      price={main}
      priceTail={tail}
      changes={[`${signedPercentText(percent)} (${t('assetsForexNearYear')})`]}
      trend={trend}
      onOpen={() => onOpen(code)}
    >
      <ForexYearLine code={code} trend={trend} active={active} />
    </QuoteCard>
  );
}

export const basisPointsText = (change: number | null): string =>
  change === null ? NO_VALUE : `${signedText(change, 3)}bp`;

/** Two currencies of other countries, as they do today. */
function InternationalPairCard({ pair: { code, name }, rows, active, onOpen }: CardProps) {
  const { latest, precision, trend } = parseForexQuote(rows, code);
  const { main, tail } = splitPriceTail(latest, precision);
  // The change is read from the raw row, found a second time here. Only the row's code is
  // normalized, so the codes in the pair lists must already be in normal form. Without a row the
  // card shows NO_VALUE.
  const row = rows.find((one) => normalizeCode(cellText(readColumn(one, 'ZOLTCODE'))) === code);
  return (
    <QuoteCard
      name={name}
      price={main}
      priceTail={tail}
      changes={[basisPointsText(row ? cellNumber(readColumn(row, 'CHANGE')) : null)]}
      trend={trend}
      onOpen={() => onOpen(code)}
    >
      <PaneDayLine code={code} trend={trend} active={active} look={LOOK} />
    </QuoteCard>
  );
}

/** What foreign money costs, at banks and on the market. */
export function ForexPane({ active = true }: { active?: boolean }) {
  const { t } = useTranslation();
  const isEnglish = useQueryLanguageKey();
  const openFromList = useOpenFromList('market-forex');
  const { rows } = useLiveQuotes(active ? CODES : NO_CODES);
  // The order here is the order on screen. A card opens its pair together with the pairs of its
  // own section, not with those of both.
  const sections = [
    { titleKey: 'stockHomeMarketForexRates', pairs: CNY_FOREX_PAIRS, Pair: CnyPairCard },
    {
      titleKey: 'stockHomeMarketForexInternational',
      pairs: INTERNATIONAL_FOREX_PAIRS,
      Pair: InternationalPairCard,
    },
  ];
  return (
    <div className="market-pane">
      <BestBankRatePanel active={active} />
      {sections.map(({ titleKey, pairs, Pair }) => (
        <QuoteCards key={titleKey} title={t(titleKey)}>
          {pairs.map(({ code, name, nameEn }) => (
            <Pair
              key={code}
              pair={{ code, name: isEnglish ? nameEn : name }}
              rows={rows}
              active={active}
              onOpen={() => openFromList(code, pairs, '外汇市场')}
            />
          ))}
        </QuoteCards>
      ))}
    </div>
  );
}
