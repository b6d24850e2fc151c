/*
 * Draws the fund cards for holder structure, basic facts, announcements, share changes,
 * components, sibling funds and largest holders. Except for the announcements, which are left to
 * `BulletinsCard`, the cards load through `useCard` and let `DataCard` present the state.
 * Components and siblings combine two sources: a loaded list fixes which codes appear, and live
 * quotes keyed by those codes fill in the moving figures. The list of codes must therefore stay
 * the same array between renders, or the quotes would be subscribed to again.
 */
import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { FigureGrid } from '~/market/cards/business/parts/FigureGrid';
import { BuiltChart } from '~/market/cards/charts/BuiltChart';
import { formatQuoteNumber, NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';
import { useQuoteSummaries } from '~/market/data/quotes/useQuoteSummaries';
import { BulletinsCard } from '../BulletinsCard';
import type { CardProps } from '../CardProps';
import { DataCard } from '../DataCard';
import { FigureTable } from '../FigureTable';
import { fundPercentText, signedFundPercentText, parsePercentText, percentTrendClass } from '../fundFigures';
import { QuoteTable } from '../QuoteTable';
import { useCard } from '../useCard';
import { buildEtfShareChartOption } from './buildEtfShareChartOption';
import './EtfCards.css';
import {
  type EtfComponent,
  etfComponents,
  etfFacts,
  etfHolders,
  etfShareChanges,
  holderStructure,
  sameUnderlyingEtfs,
} from './etfLoads';

const FRAME = 'orvex-assets-stock-detail__fund-data-card';
/**
 * Builds the pair of translation keys for a card: `Share` gives `assetsEtfShareEmpty` and
 * `assetsEtfShareError`.
 */
const textsOf = (card: string) => ({ empty: `assetsEtf${card}Empty`, error: `assetsEtf${card}Error` });
const TEXTS = {
  structure: textsOf('HolderStructure'),
  facts: textsOf('BasicInfo'),
  bulletins: textsOf('Announcement'),
  shares: textsOf('Share'),
  components: textsOf('ComponentPriceChange'),
  siblings: textsOf('SameUnderlying'),
  holders: textsOf('Holder'),
};

/** Whether people or institutions hold the fund. */
export function EtfHolderStructureCard({ zoltCode, cardKey, title }: CardProps) {
  const { t } = useTranslation();
  const state = useCard(holderStructure, [zoltCode]);
  // Missing and negative ratios become 0, so the bar never gets a negative width. `as const` keeps
  // the entries as tuples, which lets the third element be used as a number.
  const ratios = [
    ['individual', t('assetsEtfHolderIndividualRatio'), Math.max(0, state.data?.individualRatio ?? 0)],
    ['institution', t('assetsEtfHolderInstitutionRatio'), Math.max(0, state.data?.institutionRatio ?? 0)],
  ] as const;
  // Bar widths are shares of this sum and not of 100, so the bar is filled even when the two
  // ratios do not add up to 100. With 30 and 50 the widths are 37.5% and 62.5%, while the legend
  // still says 30.00% and 50.00%. If both are 0, no segment is drawn and nothing is divided by
  // zero.
  const whole = ratios[0][2] + ratios[1][2];
  return (
    <DataCard
      cardKey={cardKey}
      className={`${FRAME} etf-holder-structure-card`}
      title={title}
      meta={state.data?.reportDate}
      state={state}
      texts={TEXTS.structure}
    >
      <div className="etf-holder-bar" aria-hidden>
        {ratios.map(
          ([kind, , ratio]) =>
            ratio > 0 && (
              <i key={kind} className={`is-${kind}`} style={{ width: `${(ratio / whole) * 100}%` }} />
            ),
        )}
      </div>
      <p className="etf-holder-legend">
        {ratios.map(([kind, label, ratio]) => (
          <span key={kind} className={`is-${kind}`}>
            {label} {ratio.toFixed(2)}%
          </span>
        ))}
      </p>
    </DataCard>
  );
}

/**
 * Tests for undefined and not for falsy values, so a real 0 reads 0.00. The unit is left off the
 * placeholder.
 */
const decimals = (value: number | undefined, unit = '') =>
  value === undefined ? NO_VALUE : value.toFixed(2) + unit;

/** What the fund follows, and how closely. */
export function EtfBasicInfoCard({ zoltCode, cardKey, title, onSecurityClick }: CardProps) {
  const { t } = useTranslation();
  const state = useCard(etfFacts, [zoltCode]);
  const facts = state.data;
  // The order here is the order in the grid, and the first element completes a key that starts
  // with `assetsEtfBasic`. Missing or empty texts turn into the placeholder when the figures are
  // built; a formatted zero is a non-empty string and stays.
  const rows = [
    ['ListingDate', facts?.listingDate],
    ['ListedShares', facts?.listedSharesDisplay],
    ['TrackingIndexCode', facts?.trackingIndexCode],
    ['IndexName', facts?.indexName],
    ['IndexPe', decimals(facts?.indexPe)],
    ['IndexPb', decimals(facts?.indexPb)],
    ['DailyDeviation', decimals(facts?.dailyDeviation, '%')],
    ['TrackingError', decimals(facts?.trackingError, '%')],
  ];
  // Decides between a button and plain text below: without a code, or with a blank one, there is
  // nothing to open, so the index name appears in a paragraph.
  const indexCode = facts?.trackingIndexZoltCode.trim();
  const tracked = (
    <>
      {t('assetsEtfBasicTrackingIndexName')} <b>{facts?.indexName || NO_VALUE}</b>
    </>
  );
  return (
    <DataCard
      cardKey={cardKey}
      className={`${FRAME} etf-basic-info-card`}
      title={title}
      state={state}
      texts={TEXTS.facts}
    >
      <FigureGrid
        columns={2}
        figures={rows.map(([words, value]) => ({
          label: t(`assetsEtfBasic${words}`),
          value: value || NO_VALUE,
        }))}
      />
      {indexCode ? (
        <button
          type="button"
          className="etf-basic-info-card__tracking"
          onClick={() => onSecurityClick?.(indexCode)}
        >
          {tracked}
        </button>
      ) : (
        <p className="etf-basic-info-card__tracking">{tracked}</p>
      )}
    </DataCard>
  );
}

/** The announcements that a holder should know. */
export const EtfMustReadAnnouncementCard = ({ zoltCode, cardKey, title, onItemClick }: CardProps) => (
  <BulletinsCard
    cardKey={cardKey}
    className={`${FRAME} etf-must-read-announcement-card`}
    title={title}
    words="assetsEtfAnnouncement"
    texts={TEXTS.bulletins}
    zoltCode={zoltCode}
    onItemClick={onItemClick}
  />
);

/** Whether money comes in or goes out. */
export function EtfShareChangesCard({ zoltCode, cardKey, title }: CardProps) {
  const state = useCard(etfShareChanges, [zoltCode]);
  return (
    <DataCard
      cardKey={cardKey}
      className={`${FRAME} etf-share-card`}
      title={title}
      state={state}
      texts={TEXTS.shares}
    >
      {state.data && <BuiltChart data={state.data} build={buildEtfShareChartOption} height={240} />}
    </DataCard>
  );
}

/**
 * One shared array for the time without data. A literal `[]` as the default would be a new array
 * at each render, which would defeat the `useMemo` that depends on it.
 */
const NO_COMPONENTS: EtfComponent[] = [];

/** What moves the fund today. */
export function EtfComponentPriceChangeCard({ zoltCode, cardKey, title }: CardProps) {
  const { t } = useTranslation();
  const state = useCard(etfComponents, [zoltCode]);
  const { data: components = NO_COMPONENTS } = state;
  // The codes change only with the loaded components, so a push of quotes renders the card again
  // without handing the hook a new list.
  const quotes = useQuoteSummaries(useMemo(() => components.map(({ code }) => code), [components]));
  return (
    <DataCard
      cardKey={cardKey}
      className={`${FRAME} etf-component-card`}
      title={title}
      state={state}
      texts={TEXTS.components}
    >
      <QuoteTable
        labels={['StockName', 'HoldingRatio', 'LatestPrice', 'PriceChange'].map((name) =>
          t(`assetsEtf${name}`),
        )}
        rows={components.map(({ code, name, holdingRatio }) => {
          // Undefined until the quote arrives. The row is shown all the same, with the name and
          // holding ratio from the report and placeholders for price and change.
          const quote = quotes.get(code);
          // One class for both price and change, so the two cells agree in colour.
          const className = percentTrendClass(quote?.changeText, quote?.trend);
          return {
            code,
            name: quote?.name || name,
            cells: [
              { text: fundPercentText(holdingRatio) },
              { text: parsePercentText(quote?.currentPrice)?.toFixed(2) ?? NO_VALUE, className },
              { text: signedFundPercentText(quote?.changeText), className },
            ],
          };
        })}
      />
    </DataCard>
  );
}

/**
 * Shared for the same reason as `NO_COMPONENTS`: the memoised codes depend on its identity.
 */
const NO_SIBLINGS: { code: string; name: string }[] = [];

/** Other funds that follow the same index, the most traded first. */
export function EtfSameUnderlyingCard({ zoltCode, cardKey, title }: CardProps) {
  const { t } = useTranslation();
  const state = useCard(sameUnderlyingEtfs, [zoltCode]);
  const { data: siblings = NO_SIBLINGS } = state;
  // In the report's order: another one would begin a new subscription at each push.
  const quotes = useQuoteSummaries(useMemo(() => siblings.map(({ code }) => code), [siblings]));
  // A missing quote or a turnover that is not a number counts as 0 and sinks to the end. Without
  // this, NaN would reach the comparison and leave the order undefined.
  const turnoverOf = (code: string) => Number(quotes.get(code)?.turnover) || 0;
  // Sorts a copy, since `sort` works in place and would reorder the loaded list. Turnovers of 5,
  // none and 9 come out as 9, 5, none. Before the first quotes all are equal and the stable sort
  // keeps the report's order. The cut to ten comes last, and quotes are requested for all
  // siblings, because a fund further down may rise into view.
  const mostTraded = [...siblings]
    .sort((one, other) => turnoverOf(other.code) - turnoverOf(one.code))
    .slice(0, 10);
  return (
    <DataCard
      cardKey={cardKey}
      className={`${FRAME} etf-same-card`}
      title={title}
      state={state}
      texts={TEXTS.siblings}
    >
      <QuoteTable
        labels={['FundName', 'ChangeRange', 'PremiumDiscount', 'Turnover'].map((name) =>
          t(`assetsEtf${name}`),
        )}
        rows={mostTraded.map(({ code, name }) => {
          const quote = quotes.get(code);
          // The premium is coloured by its own sign, independently of the price change beside it.
          const premium = quote?.premiumDiscountRate;
          return {
            code,
            name: quote?.name || name,
            cells: [
              {
                text: signedFundPercentText(quote?.changeText),
                className: percentTrendClass(quote?.changeText, quote?.trend),
              },
              { text: signedFundPercentText(premium), className: percentTrendClass(premium) },
              { text: formatQuoteNumber(quote?.turnover, 'amount') },
            ],
          };
        })}
      />
    </DataCard>
  );
}

/** Who holds most of it. */
export function EtfTopTenHoldersCard({ zoltCode, cardKey, title }: CardProps) {
  const { t } = useTranslation();
  const state = useCard(etfHolders, [zoltCode]);
  return (
    <DataCard
      cardKey={cardKey}
      className={`${FRAME} etf-holder-card`}
      title={title}
      state={state}
      texts={TEXTS.holders}
    >
      <FigureTable>
        <thead>
          <tr>
            {['Name', 'Shares', 'Ratio', 'Change'].map((name) => (
              <th key={name}>{t(`assetsEtfHolder${name}`)}</th>
            ))}
          </tr>
        </thead>
        <tbody>
          {state.data?.map(({ holderName, holdingShares, holdingRatio, change }) => {
            // `change` is a number, the word `new` for a holder who was not listed before, or
            // undefined. The type test comes first so that the comparison sees numbers alone.
            const isFall = typeof change === 'number' && change < 0;
            // A fall brings its own minus sign, while other numbers get a plus: -1.5 reads -1.50%
            // and 2 reads +2.00%.
            const known = typeof change === 'number' ? `${isFall ? '' : '+'}${change.toFixed(2)}%` : NO_VALUE;
            // A new holder is coloured like a rise; an unknown change stays flat.
            const colour = change === undefined ? 'is-flat' : isFall ? 'is-down' : 'is-up';
            return (
              <tr key={holderName}>
                <th scope="row" title={holderName}>
                  {holderName}
                </th>
                <td>{formatQuoteNumber(holdingShares, 'amount')}</td>
                <td>{fundPercentText(holdingRatio)}</td>
                <td className={`market-trend-text ${colour}`}>
                  {change === 'new' ? t('assetsEtfHolderNew') : known}
                </td>
              </tr>
            );
          })}
        </tbody>
      </FigureTable>
    </DataCard>
  );
}
