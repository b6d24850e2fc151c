import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { FigureGrid } from '~/market/cards/business/parts/FigureGrid';
import { NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';
import { Card } from '~/ui/cards/Card';
import { SectionHeader } from '~/ui/cards/SectionHeader';
import { useLoad } from '~/ui/load/useLoad';
import { usePageRetry } from '~/market/cards/frame/PageRetry';
import { SectionPlaceholder } from '~/market/cards/frame/SectionPlaceholder';
import type { SectionProps } from '~/market/cards/frame/SectionProps';
import { companyResults } from './companyResults';
import { DividendChart, formatPercent2 } from './DividendChart';
import './DividendSection.css';

const FEW = 3;

/** What a mainland company has paid its shareholders. */
export function DividendSection({ zoltCode }: SectionProps) {
  const { t } = useTranslation();
  const [isOpen, setIsOpen] = useState(false);
  const results = useLoad(`results ${zoltCode}`, () => companyResults.get(zoltCode));
  usePageRetry(results.retry);
  if (results.status === 'loading' && !results.data) return <SectionPlaceholder height={420} />;
  const { overview, dividends = [] } = results.data ?? {};
  if (!overview && !dividends.length) return null;
  const newest = [...dividends].reverse();
  return (
    <Card className="orvex-assets-stock-detail__section">
      <SectionHeader title={t('assetsStockDividend')} />
      {overview && (
        <FigureGrid
          columns={3}
          figures={[
            { label: t('assetsStockListedSince'), value: overview.yearOfLaunch || NO_VALUE },
            { label: t('assetsStockDividendTimes'), value: overview.cashDividendCount ?? NO_VALUE },
            { label: t('assetsStockPayoutRatio'), value: formatPercent2(overview.cashDividendRate) },
          ]}
        />
      )}
      {dividends.length > 0 && (
        <>
          <h6 className="dividend-section__title">{t('assetsStockDividendChart')}</h6>
          <DividendChart label={t('assetsStockDividendChart')} rows={dividends} />
          <ul className="dividend-section__records">
            {newest
              .slice(0, isOpen ? newest.length : FEW)
              .map(({ exDate, cashDate, perShareText }, place) => (
                <li key={place}>
                  <span>{exDate || NO_VALUE}</span>
                  <span>{cashDate || NO_VALUE}</span>
                  <b>{perShareText}</b>
                </li>
              ))}
          </ul>
        </>
      )}
      {dividends.length > FEW && (
        <button
          type="button"
          className="dividend-section__more"
          aria-expanded={isOpen}
          onClick={() => setIsOpen(!isOpen)}
        >
          {isOpen ? t('assetsStockDetailClose') : `${t('assetsStockDividendAll')} (${dividends.length})`}
        </button>
      )}
    </Card>
  );
}
