import { useTranslation } from 'react-i18next';
import type { QuoteRow } from '~/assets/webdataclient/HalvoWebDataClient';
import { BuiltChart } from '~/market/cards/charts/BuiltChart';
import { quoteLiteral } from '~/market/data/client/quoteLiteral';
import { useLiveList } from '~/market/data/lists/useLiveList';
import { cellNumber, isFlaggedCell, normalizeCode, readColumn } from '~/market/data/quotes/quoteCells';
import { NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';
import { BusinessCard } from '~/market/detail/frame/BusinessCard';
import { LoadState } from '~/ui/load/LoadState';
import { Placeholder } from '~/ui/load/Placeholder';
import type { CardProps } from '../CardProps';
import { formatLargeNumber } from '../formatLargeNumber';
import '../FundDataTable.css';
import { useCard } from '../useCard';
import { buildEtfFlowChartOption } from './buildEtfShareChartOption';
import { etfShareChanges } from './etfLoads';

const ROWS = [
  ['OrderCount', 'etfbuynumber', 'etfsellnumber'],
  ['Amount', 'etfbuymoney', 'etfsellmoney'],
  ['Shares', 'etfbuyamount', 'etfsellamount'],
] as const;

const statementFor = (code: string) =>
  code &&
  `SELECT etfbuynumber, etfbuyamount, etfbuymoney, etfsellnumber, etfsellamount, etfsellmoney FROM ETFComprehensive.WholeETFData WHERE zoltcode = ${quoteLiteral(code)} LATENCY(500 MS)`;

/** Orders of today: a pair of figures for each of `ROWS`. */
const readOrders = (rows: QuoteRow[]) =>
  rows.slice(0, 1).map((row) =>
    ROWS.map(([, ...columns]) =>
      columns.map((column) => {
        const cell = readColumn(row, column);
        return isFlaggedCell(cell) ? null : cellNumber(cell);
      }),
    ),
  );

const cellText = (value: number | null | undefined, isCount: boolean) => {
  if (value === null || value === undefined) return NO_VALUE;
  return isCount || value === 0 ? String(value) : formatLargeNumber(value).replace(/\.00(?=[万亿]|$)/, '');
};

/** What is bought and given back right now, below the last year's days. */
export function EtfTodayFlowCard({ zoltCode, cardKey, title }: CardProps) {
  const { t } = useTranslation();
  const state = useCard(etfShareChanges, [zoltCode]);
  const live = useLiveList(
    statementFor(normalizeCode(zoltCode)),
    readOrders,
    'ETF purchase/redemption failed',
  );
  const [orders] = live.rows;
  const words = 'assetsEtfTodaySubscriptionRedemption';
  const status = ({ loading: 'loading', error: 'failed', empty: 'ready', ready: 'ready' } as const)[
    state.status
  ];
  return (
    <BusinessCard
      cardKey={cardKey}
      className="orvex-assets-stock-detail__fund-data-card etf-today-flow-card"
      title={title}
    >
      {state.data?.length ? (
        <BuiltChart data={state.data} build={buildEtfFlowChartOption} height={140} />
      ) : (
        <LoadState
          of={{ status, retry: state.retry }}
          placeholder={<Placeholder kind="lines" count={4} />}
          failed={t(`${words}Error`)}
          empty={t(`${words}Empty`)}
          isLine
        />
      )}
      <table className="fund-data-table" aria-busy={live.status === 'connecting'}>
        <thead>
          <tr>
            <th>{t('assetsEtfPurchaseRedemptionRealtime')}</th>
            <th>{t('assetsEtfPurchase')}</th>
            <th>{t('assetsEtfRedemption')}</th>
          </tr>
        </thead>
        <tbody>
          {ROWS.map(([name], row) => (
            <tr key={name}>
              <th scope="row">{t(name === 'OrderCount' ? 'assetsEtfOrderCount' : `assetsEtf${name}`)}</th>
              {[0, 1].map((column) => (
                <td key={column}>{cellText(orders?.[row][column], name === 'OrderCount')}</td>
              ))}
            </tr>
          ))}
        </tbody>
      </table>
    </BusinessCard>
  );
}
