/*
 * Shows a fund's daily net flow as a chart and, below it, the purchase and redemption orders of
 * the current day. The two halves have separate sources and fail separately: the days come from
 * `useCard`, the orders from a live query inside `Orders`. They share one `retry`, which reloads
 * the days and mounts `Orders` anew, so a retry from either half renews both.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import type { QuoteRow } from '~/assets/webdataclient/HalvoWebDataClient';
import { BuiltChart } from '~/market/cards/charts/BuiltChart';
import { quoteLiteral } from '~/market/data/client/quoteLiteral';
import { useLiveList } from '~/market/data/lists/useLiveList';
import { cellNumber, isFlaggedCell, normalizeCode, readColumn } from '~/market/data/quotes/quoteCells';
import { formatQuoteNumber, NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';
import { BusinessCard } from '../../frame/BusinessCard';
import { LoadState } from '~/ui/load/LoadState';
import { Placeholder } from '~/ui/load/Placeholder';
import type { CardProps } from '../CardProps';
import { FigureTable } from '../FigureTable';
import './EtfCards.css';
import { useCard } from '../useCard';
import { buildEtfFlowChartOption } from './buildEtfShareChartOption';
import { type EtfShareChange, etfShareChanges } from './etfLoads';

/**
 * Translation word, purchase column, redemption column. The order matters, because the header has
 * purchase on the left. Mind the column names: `money` feeds the Amount row, and `amount` feeds
 * the Shares row.
 */
const ROWS = [
  ['OrderCount', 'etfbuynumber', 'etfsellnumber'],
  ['Amount', 'etfbuymoney', 'etfsellmoney'],
  ['Shares', 'etfbuyamount', 'etfsellamount'],
] as const;
const WORDS = 'assetsEtfTodaySubscriptionRedemption';

/**
 * An empty code is returned as it is, so no statement is built for it.
 */
const statementFor = (code: string) =>
  code &&
  `SELECT etfbuynumber, etfbuyamount, etfbuymoney, etfsellnumber, etfsellamount, etfsellmoney FROM ETFComprehensive.WholeETFData WHERE zoltcode = ${quoteLiteral(code)} LATENCY(500 MS)`;

/** Orders of today: a pair of figures for each of `ROWS`. */
const readOrders = (rows: QuoteRow[]) =>
  rows.slice(0, 1).map((row) =>
    ROWS.map(([, ...columns]) =>
      columns.map((column) => {
        const cell = readColumn(row, column);
        // A flagged cell becomes null and later shows the placeholder, so its content is not taken
        // for a figure.
        return isFlaggedCell(cell) ? null : cellNumber(cell);
      }),
    ),
  );

/**
 * Counts and zero are printed as they are. Other values are shortened, and decimals that say
 * nothing are removed: 3.00万 becomes 3万, while 2.50亿 keeps its digits.
 */
const cellText = (value: number | null | undefined, isCount: boolean) => {
  if (value === null || value === undefined) return NO_VALUE;
  return isCount || value === 0
    ? String(value)
    : formatQuoteNumber(value, 'amount').replace(/\.00(?=[万亿]|$)/, '');
};

/** What is bought and given back right now. */
function Orders({ zoltCode, retry }: { zoltCode: string; retry: () => void }) {
  const { t } = useTranslation();
  const live = useLiveList(
    statementFor(normalizeCode(zoltCode)),
    readOrders,
    'ETF purchase/redemption failed',
  );
  // Connecting is not a cut: the table is then marked busy and no error line appears. Once cut,
  // `orders` is undefined and the cells fall back to the placeholder.
  const isCut = live.status === 'fallback' || live.status === 'disabled';
  // Figures from before the line was cut would pass for those of this moment.
  const [orders] = isCut ? [] : live.rows;
  return (
    <>
      <FigureTable className="etf-orders" aria-busy={live.status === 'connecting'}>
        <caption>{t('assetsEtfPurchaseRedemptionRealtime')}</caption>
        <thead>
          <tr>
            <td />
            <th>{t('assetsEtfPurchase')}</th>
            <th>{t('assetsEtfRedemption')}</th>
          </tr>
        </thead>
        <tbody>
          {ROWS.map(([words, ...sides], row) => (
            <tr key={words}>
              <th scope="row">{t(`assetsEtf${words}`)}</th>
              {sides.map((side, column) => (
                <td key={side}>{cellText(orders?.[row][column], words === 'OrderCount')}</td>
              ))}
            </tr>
          ))}
        </tbody>
      </FigureTable>
      {isCut && <LoadState of={{ status: 'failed', retry }} failed={t(`${WORDS}Error`)} isLine />}
    </>
  );
}

/**
 * Translates the states of `useCard` into those of `LoadState`. An empty result counts as a
 * finished load, not as a failure.
 */
const LOADS = { loading: 'loading', error: 'failed', empty: 'ready', ready: 'ready' } as const;

/**
 * True when no day has a net figure, and also for an empty list. A single day with 0 is enough to
 * make it false, since 0 is a known figure.
 */
const isQuiet = (days: readonly EtfShareChange[]) =>
  days.every(({ netPurchasedShares }) => netPurchasedShares === undefined);

/** How much was bought or given back on each day of the last year, and today's orders below. */
export function EtfTodayFlowCard({ zoltCode, cardKey, title }: CardProps) {
  const { t } = useTranslation();
  const [attempt, setAttempt] = useState(0);
  const days = useCard(etfShareChanges, [zoltCode], isQuiet);
  // The raised attempt is the key of `Orders`. A new key makes React discard the old instance with
  // its state and start the live query from the beginning.
  const retry = () => {
    days.retry();
    setAttempt(attempt + 1);
  };
  return (
    <BusinessCard
      cardKey={cardKey}
      className="orvex-assets-stock-detail__fund-data-card etf-today-flow-card"
      title={title}
    >
      {days.status === 'ready' && days.data ? (
        <BuiltChart data={days.data} build={buildEtfFlowChartOption} height={140} />
      ) : (
        <LoadState
          of={{ status: LOADS[days.status], retry }}
          placeholder={<Placeholder kind="lines" count={6} />}
          failed={t(`${WORDS}Error`)}
          empty={t(`${WORDS}Empty`)}
          isLine
        />
      )}
      <Orders key={attempt} zoltCode={zoltCode} retry={retry} />
    </BusinessCard>
  );
}
