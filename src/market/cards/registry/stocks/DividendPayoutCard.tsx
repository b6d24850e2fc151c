import { useTranslation } from 'react-i18next';
import { NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';
import type { CardProps } from '../CardProps';
import { DataCard } from '../DataCard';
import { FigureTable } from '../FigureTable';
import { useCard } from '../useCard';
import { dividends } from './dividendPayout';
import './DividendPayoutCard.css';
import { DividendPayoutChart } from './DividendPayoutChart';

const TEXTS = { empty: 'assetsStockDividendPayoutEmpty', error: 'assetsStockDividendPayoutError' };
const LISTED = 3;
const twoDigits = { minimumFractionDigits: 2, maximumFractionDigits: 2 };

/** What a Hong Kong company pays its shareholders. */
export function DividendPayoutCard({ zoltCode, cardKey, title }: CardProps) {
  const { t } = useTranslation();
  const state = useCard(dividends, [zoltCode]);
  const { data: records = [] } = state;
  const currency = records.find((record) => record.currency)?.currency ?? 'HKD';
  return (
    <DataCard cardKey={cardKey} title={title} state={state} texts={TEXTS}>
      <DividendPayoutChart key={zoltCode} records={[...records].reverse()} currency={currency} />
      <FigureTable className="dividend-table">
        <thead>
          <tr>
            <th>{t('assetsStockDividendPayoutExDate')}</th>
            <th>{t('assetsStockDividendPayoutCashDate')}</th>
            <th>{t('assetsStockDividendPayoutPerShare')}</th>
          </tr>
        </thead>
        <tbody>
          {records.slice(0, LISTED).map((record, index) => (
            <tr key={`${record.exRightsDate}:${index}`}>
              <td>{record.exRightsDate || NO_VALUE}</td>
              <td>{record.cashDate || NO_VALUE}</td>
              <td>
                {record.dividendPerShare.toLocaleString(undefined, twoDigits)} {record.currency}
              </td>
            </tr>
          ))}
        </tbody>
      </FigureTable>
    </DataCard>
  );
}
