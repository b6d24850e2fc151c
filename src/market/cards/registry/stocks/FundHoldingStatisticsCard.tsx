import { useTranslation } from 'react-i18next';
import { getAppLanguage } from '~/i18n/appLanguage';
import { normalizeReportDate } from '~/market/data/api/reportValues';
import { trendOfRate } from '~/market/data/lists/listRows';
import { NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';
import { TrendText } from '~/market/data/quotes/TrendText';
import type { CardProps } from '../CardProps';
import { DataCard } from '../DataCard';
import { useCard } from '../useCard';
import { fundHolders, type HoldingFigure, holdingFigures } from './fundHolders';
import './FundHoldingStatisticsCard.css';

const TEXTS = { empty: 'assetsStockFundHoldingEmpty', error: 'assetsStockFundHoldingError' };

/** Ten million shares are written in hundred millions. */
export function formatHeldShares(wan: number): string {
  const shares = wan * 10_000;
  if (Math.abs(shares) >= 1e7) return `${(shares / 1e8).toFixed(2)}亿股`;
  return Math.abs(shares) >= 1e4 ? `${(shares / 1e4).toFixed(2)}万股` : `${shares.toFixed(0)}股`;
}
const count = (value: number) => Math.round(value).toLocaleString(getAppLanguage());
const percent = (value: number) => `${value.toFixed(2)}%`;

const FIGURES: Record<HoldingFigure, [words: string, format: (value: number) => string, isChange?: true]> = {
  totalHeldSharesWan: ['Quantity', formatHeldShares],
  holdingFundCount: ['FundCount', count],
  floatingShareRatio: ['FloatingRatio', percent],
  totalHeldChangeWan: ['QuantityChange', formatHeldShares, true],
  holdingFundChangeCount: ['FundCountChange', count, true],
  disclosureToNowPctChange: ['SinceDisclosure', percent, true],
};

/** How much of a share funds hold, and whether they have bought or sold. */
export function FundHoldingStatisticsCard({ zoltCode, cardKey, title }: CardProps) {
  const { t } = useTranslation();
  const state = useCard(fundHolders, [zoltCode]);
  const { reportDate, summary } = state.data ?? {};
  return (
    <DataCard
      cardKey={cardKey}
      title={title}
      meta={reportDate && `${t('assetsStockFundHoldingAsOf')}:${normalizeReportDate(reportDate)}`}
      state={state}
      texts={TEXTS}
    >
      <div className="fund-holding-figures">
        {holdingFigures.map((name) => {
          const [words, format, isChange] = FIGURES[name];
          const value = summary?.[name];
          return (
            <p key={name} data-source="real">
              {t(`assetsStockFundHolding${words}`)}
              <TrendText trend={isChange ? trendOfRate(value) : 'flat'}>
                {value === undefined ? NO_VALUE : format(value)}
              </TrendText>
            </p>
          );
        })}
      </div>
    </DataCard>
  );
}
