/*
 * Shows today's inflow and outflow by order size as a pie, a table with bars and a summary of the
 * main flow. A statement for the security goes to useCapitalFeed, and readFlow turns each push
 * into a list with one flow. The section chooses between nothing, a skeleton and the figures by
 * the feed's status. Everything in CapitalFigures is derived from that one flow, so pie, table and
 * summary agree with each other.
 */
import { useEffect } from 'react';
import { useTranslation } from 'react-i18next';
import { trackEvent } from '~/app/host/tracking/trackingAdapter';
import { quoteLiteral } from '~/market/data/client/quoteLiteral';
import { normalizeCode } from '~/market/data/quotes/quoteCells';
import { BusinessCard } from '../frame/BusinessCard';
import type { SectionProps } from '../frame/SectionProps';
import { Placeholder } from '~/ui/load/Placeholder';
import './CapitalDistributionSection.css';
import { type CapitalFlow, mainFlow, ORDER_SIZES, parseCapitalFlow, sumFlow } from './capitalFlow';
import { CapitalPie, formatWan } from './CapitalPie';
import { type ReadPush, useCapitalFeed } from './useCapitalFeed';

/**
 * Eight columns, in and out for each of the sizes 1 to 4.
 */
const COLUMNS = [1, 2, 3, 4].flatMap((size) => [`ZIND_L2_AMOUNT${size}_IN`, `ZIND_L2_AMOUNT${size}_OUT`]);

/**
 * An empty code gives an empty statement instead of a query that names no security.
 */
const statementFor = (code: string) =>
  code && `QVSELECT ROW 1 TO 1 ZOLTCODE,${COLUMNS.join()} ZCODES (${quoteLiteral(code)}) LATENCY(500 MS)`;

/** Before the first trade of a day there is no row. Later on, a push without one says nothing new. */
const readFlow = async (): Promise<ReadPush<CapitalFlow>> => (rows, held) =>
  rows.length || !held.length ? [parseCapitalFlow(rows[0])] : held;

/**
 * Endings of the translation keys, by the names used in ORDER_SIZES.
 */
const SIZE_WORDS = { extraLarge: 'ExtraLarge', large: 'Large', medium: 'Medium', small: 'Small' };

/**
 * In hundred millions, so 250,000,000 reads 2.50亿.
 */
const formatYi = (amount: number) => `${(amount / 1e8).toFixed(2)}亿`;

interface CapitalFlowRowProps {
  label: string;
  inValue: string;
  outValue: string;
  /** Of the largest amount in the table, 0 to 1. */
  inRatio: number;
  outRatio: number;
}

/** Whole ones, so that most pushes move nothing. */
const percent = (ratio: number) => `${Math.round(100 * ratio)}%`;

/**
 * Both bars are measured against the same largest amount, which makes them comparable across rows
 * as well as within one.
 */
const CapitalFlowRow = ({ label, inValue, outValue, inRatio, outRatio }: CapitalFlowRowProps) => (
  <tr>
    <td className="is-in">
      <i style={{ width: percent(inRatio) }} />
      {inValue}
    </td>
    <th scope="row">{label}</th>
    <td className="is-out">
      <i style={{ width: percent(outRatio) }} />
      {outValue}
    </td>
  </tr>
);

function CapitalFigures({ data }: { data: CapitalFlow }) {
  const { t } = useTranslation();
  const words = 'assetsStockDetailCapital';
  const all = sumFlow(data);
  const main = mainFlow(data);
  // Missing amounts count as 0 here, though the table still passes them to formatWan as undefined.
  // The floor of 1 avoids dividing by zero when nothing has been traded. With a largest amount of
  // 4,000,000, one of 1,000,000 gets a bar of 25%.
  const largest = Math.max(1, ...ORDER_SIZES.flatMap((size) => [data[size].in ?? 0, data[size].out ?? 0]));
  // A net flow of exactly 0 is styled as a rise.
  return (
    <>
      <CapitalPie data={data} />
      <table className="capital-flows">
        <thead>
          <tr>
            <th scope="col">
              <span className="is-rise">{t(`${words}TotalIn`)}</span>
              {formatWan(all.inflow)}
            </th>
            <td />
            <th scope="col">
              <span className="is-fall">{t(`${words}TotalOut`)}</span>
              {formatWan(all.outflow)}
            </th>
          </tr>
        </thead>
        <tbody>
          {ORDER_SIZES.map((size) => (
            <CapitalFlowRow
              key={size}
              label={t(words + SIZE_WORDS[size])}
              inValue={formatWan(data[size].in)}
              outValue={formatWan(data[size].out)}
              inRatio={(data[size].in ?? 0) / largest}
              outRatio={(data[size].out ?? 0) / largest}
            />
          ))}
        </tbody>
      </table>
      <dl className="capital-summary">
        <div>
          <dt>{t(`${words}MainIn`)}</dt>
          <dd className="is-rise">{formatYi(main.inflow)}</dd>
        </div>
        <div>
          <dt>{t(`${words}MainNetIn`)}</dt>
          <dd className={main.net >= 0 ? 'is-rise' : 'is-fall'}>{formatYi(main.net)}</dd>
        </div>
        <div>
          <dt>{t(`${words}MainOut`)}</dt>
          <dd className="is-fall">{formatYi(main.outflow)}</dd>
        </div>
      </dl>
    </>
  );
}

/** Which orders bring money into a security today, and which take it out. */
export function CapitalDistributionSection({ zoltCode }: SectionProps) {
  const { t } = useTranslation();
  // The statement takes the normalized code, while the tracked event carries the code as it was
  // passed in.
  const { status, rows } = useCapitalFeed(statementFor(normalizeCode(zoltCode)), readFlow);
  const isReady = status === 'ready';
  // Reports a view once the figures are ready, and again if the code changes while they are. The
  // effect has to stand above the early return, because React needs the same hooks in each render.
  useEffect(() => {
    if (isReady) trackEvent('assets.stock.detail.capital.view', { zoltCode });
  }, [isReady, zoltCode]);

  // Whoever may not see these figures isn't told that there are any.
  if (status === 'fallback') return null;
  // Reading rows[0] relies on readFlow, which never returns an empty list: with nothing held it
  // parses even a missing row, and otherwise it keeps what is held.
  return (
    <BusinessCard title={t('assetsStockDetailCapitalTitle')}>
      {isReady ? (
        <CapitalFigures data={rows[0]} />
      ) : (
        <div
          className="orvex-assets-stock-detail__capital-skeleton"
          role="status"
          aria-label={t('assetsLoading')}
        >
          <Placeholder kind="cards" count={3} />
        </div>
      )}
    </BusinessCard>
  );
}
