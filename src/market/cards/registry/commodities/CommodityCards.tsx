/*
 * Draws the commodity cards: how the largest seats split between long and short, what the top
 * twenty hold, and two lists of related securities. The cards pass their code to a loader through
 * `useCard` and hand the resulting state to `DataCard`, with a body that needs the loaded data.
 * The two list cards share `frameOf` for the frame and `RelatedRows` for the body. For these lists
 * the loader supplies codes alone; name, price and change come from live quotes.
 */
import { type ReactNode, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { BuiltChart } from '~/market/cards/charts/BuiltChart';
import { isCommodityFutureIndex } from '~/market/data/calendar/securityKind';
import { LiveList } from '~/market/data/lists/LiveList';
import { NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';
import type { QuoteSummary } from '~/market/data/quotes/buildQuoteSummaryMap';
import { useQuoteSummaries } from '~/market/data/quotes/useQuoteSummaries';
import '~/market/data/quotes/TrendText.css';
import type { CardProps } from '../CardProps';
import { DataCard } from '../DataCard';
import { signedFundPercentText, percentTrendClass } from '../fundFigures';
import { type CardState, useCard } from '../useCard';
import { buildTopTwentyOption } from './buildTopTwentyOption';
import './CommodityCards.css';
import {
  commoditySeats,
  commodityTopTwenty,
  relatedAssets,
  type RelatedKind,
  sameProductContracts,
} from './commodityLoads';

const TEXTS = { empty: 'assetsCommodityEmpty', error: 'assetsCommodityError' };

/** Which side the largest members stand on. */
export function CommoditySeatLongShortCard({ zoltCode, cardKey, title }: CardProps) {
  const state = useCard(commoditySeats, [zoltCode]);
  return (
    <DataCard
      cardKey={cardKey}
      className="commodity-card commodity-seat-card"
      title={title}
      state={state}
      texts={TEXTS}
      hideWhenEmpty
    >
      {state.data?.map(({ name, longRatio }) => {
        // The short side is taken as the rest of 100 and not rounded by itself, so that the two
        // figures and the two bar widths fill the whole. For a ratio of 0.625 this gives 63 and
        // 37, where rounding both would give 63 and 38.
        const long = Math.round(longRatio * 100);
        return (
          <div key={name} className="commodity-seat-card__row">
            <span>{name}</span>
            {long}%
            <span
              className="commodity-seat-card__bar"
              role="img"
              aria-label={`${name} ${long}% / ${100 - long}%`}
            >
              <i className="is-long" style={{ width: `${long}%` }} />
              <i className="is-short" style={{ width: `${100 - long}%` }} />
            </span>
            {100 - long}%
          </div>
        );
      })}
    </DataCard>
  );
}

/**
 * Whole numbers with grouped digits: 1234567.6 becomes 1,234,568.
 */
const volume = (value: number) => Math.round(value).toLocaleString('zh-CN');

/** How the twenty largest members stand, day by day. */
export function CommodityTop20HoldingsCard({ zoltCode, cardKey, title }: CardProps) {
  const { t } = useTranslation();
  const state = useCard(commodityTopTwenty, [zoltCode]);
  // The loader sorts the days oldest first, so the last entry is the newest. It is undefined
  // before the data arrives and for an empty list, which is why the summary below is conditional.
  const latest = state.data?.[state.data.length - 1];
  return (
    <DataCard
      cardKey={cardKey}
      className="commodity-card commodity-top20-card"
      title={title}
      meta={latest?.date.slice(5)}
      state={state}
      texts={TEXTS}
      hideWhenEmpty
    >
      <p className="commodity-top20-card__tip">
        {t('assetsCommodityTop20Summary')}
        <span aria-hidden>›</span>
      </p>
      {latest && (
        <p className="commodity-top20-card__summary">
          <span>
            {t('assetsCommodityLongVolume')} <b className="market-trend-text is-up">{volume(latest.long)}</b>
          </span>
          <span>
            {t('assetsCommodityShortVolume')}{' '}
            <b className="market-trend-text is-down">{volume(latest.short)}</b>
          </span>
          <span>
            {t('assetsCommodityLongShortRatio')}: {latest.ratio?.toFixed(3) ?? NO_VALUE}
          </span>
        </p>
      )}
      {state.data && <BuiltChart data={state.data} build={buildTopTwentyOption} height={230} />}
    </DataCard>
  );
}

/**
 * The click handler travels inside the item because `RelatedRow` takes nothing but `item`. `quote`
 * is missing until a quote for the code is known; the row then shows the code as its name and
 * placeholders for the figures.
 */
interface RelatedItem {
  code: string;
  quote?: QuoteSummary;
  onSecurityClick?: (zoltCode: string) => void;
}

function RelatedRow({ item: { code, quote, onSecurityClick } }: { item: RelatedItem }) {
  // Price and change share one colour, taken from the change and not from the price itself.
  const colour = `market-trend-text ${percentTrendClass(quote?.changeText, quote?.trend)}`;
  return (
    <button type="button" className="commodity-related-card__row" onClick={() => onSecurityClick?.(code)}>
      <span className="commodity-related-card__name">
        <b>{quote?.name || code}</b>
        <small>{code}</small>
      </span>
      <span className={colour}>{quote?.currentPrice || NO_VALUE}</span>
      <span className={colour}>{signedFundPercentText(quote?.changeText)}</span>
    </button>
  );
}

const ROW_HEIGHT = 52;

function RelatedRows({
  codes,
  onSecurityClick,
}: { codes: readonly string[] } & Pick<CardProps, 'onSecurityClick'>) {
  const { t } = useTranslation();
  const quotes = useQuoteSummaries(codes);
  // Joins codes and quotes by code and keeps the order of the loader. `codes` goes to the quote
  // hook as it was loaded, not as a list rebuilt at each render.
  const items = codes.map((code) => ({ code, quote: quotes.get(code), onSecurityClick }));
  return (
    <>
      <div className="commodity-related-card__header">
        {['Name', 'Price', 'Change'].map((name) => (
          <span key={name}>{t(`assetsCommodity${name}`)}</span>
        ))}
      </div>
      <LiveList items={items} rowHeight={ROW_HEIGHT} Row={RelatedRow} />
    </>
  );
}

interface RelatedCardProps extends CardProps {
  state: CardState<string[]>;
  className?: string;
  children?: ReactNode;
}

/**
 * Picks out what `DataCard` needs, so that spreading the result does not pass on `zoltCode` or the
 * click handlers as well.
 */
const frameOf = ({ cardKey, title, state, className = '' }: RelatedCardProps) => ({
  cardKey,
  title,
  state,
  texts: TEXTS,
  className: `commodity-card commodity-related-card ${className}`,
});

/**
 * The kind is both the tab's key and the loader's argument; the second word completes a
 * translation key, as in `assetsCommoditySameContracts`.
 */
const TABS: [kind: RelatedKind, words: string][] = [
  ['contracts', 'SameContracts'],
  ['futures', 'RelatedFutures'],
  ['stocks', 'RelatedStocks'],
];

/** What else moves with a commodity. */
export function CommodityRelatedAssetsCard(props: CardProps) {
  const { t } = useTranslation();
  const { zoltCode, onSecurityClick } = props;
  // Stays undefined until the user picks a tab. That keeps a default view apart from a chosen one,
  // which decides both the tab shown and whether an empty card may hide.
  const [chosen, setChosen] = useState<RelatedKind>();
  // For most products the gateway has no list of contracts: the card begins with what there is.
  const contracts = useCard(relatedAssets, [zoltCode, 'contracts']);
  // Loading and failed states count as having contracts, so the card starts on that tab and moves
  // to futures once the answer turns out empty. `LU.INE` starts on futures whatever the load says.
  const hasContracts = contracts.status !== 'empty' && zoltCode.trim().toUpperCase() !== 'LU.INE';
  // A choice wins over the default: with no contracts the card opens on futures, yet a click on
  // the contracts tab still leads there.
  const kind = chosen ?? (hasContracts ? 'contracts' : 'futures');
  // Loads the view on display. On the contracts tab it has the same arguments as the load above,
  // which must still run because hooks cannot be called conditionally.
  const state = useCard(relatedAssets, [zoltCode, kind]);
  return (
    <DataCard
      {...frameOf({ ...props, state })}
      tabs={TABS.map(([key, words]) => ({ key, label: t(`assetsCommodity${words}`) }))}
      activeTab={kind}
      onTabChange={setChosen}
      // Who has chosen an empty view needs the way back.
      hideWhenEmpty={!chosen}
    >
      {state.data && <RelatedRows codes={state.data} onSecurityClick={onSecurityClick} />}
    </DataCard>
  );
}

/** Every contract of the same product. */
export function CommoditySameProductContractsCard(props: CardProps) {
  const { zoltCode, onSecurityClick } = props;
  const isIndex = isCommodityFutureIndex(zoltCode);
  // The hook has to run on every render, so an index passes null in place of arguments, and the
  // early return comes after the call.
  const state = useCard(sameProductContracts, isIndex ? null : [zoltCode]);
  if (isIndex) return null;
  return (
    <DataCard {...frameOf({ ...props, state, className: 'commodity-same-contracts-card' })} hideWhenEmpty>
      {state.data && <RelatedRows codes={state.data} onSecurityClick={onSecurityClick} />}
    </DataCard>
  );
}
