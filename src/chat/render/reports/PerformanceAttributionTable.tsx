import { useTranslation } from 'react-i18next';
import type { AttributionEntry } from './backTestReport';
import { numberRender, percentRender } from './cellFormatters';
import './reports.css';
import { ReportRows } from './ReportRows';

interface PerformanceAttributionTableProps {
  entries: AttributionEntry[];
  loading: boolean;
}

function trendClass(value: number | string): string | undefined {
  if (Number(value) > 0) return 'is-up';
  return Number(value) < 0 ? 'is-down' : undefined;
}

/** What each holding has earned. */
export function PerformanceAttributionTable({ entries, loading }: PerformanceAttributionTableProps) {
  const { t } = useTranslation();
  return (
    <div className="orvex-pa-wrap">
      <h3 className="orvex-pa-title">{t('PerformanceAttribution')}</h3>
      {loading ? (
        <p className="orvex-report-status">{t('loading')}</p>
      ) : (
        <>
          <div className="orvex-pa-header">
            <span />
            <span>{t('AssetName')}</span>
            <span>{t('HoldingMarketValue')}</span>
            <span>{t('PeriodProfitLoss')}</span>
          </div>
          <ReportRows
            rows={entries}
            rowHeight={64}
            className="orvex-pa-list"
            scrollerClassName="orvex-pa-virtual-container"
          >
            {({ detAssetName, detAssetCode, detEAmount, detDurIncome, detDurYield }, position) => (
              <div key={position} className="orvex-pa-row">
                <span>{position}</span>
                <span>
                  <span className="orvex-report-name">{detAssetName}</span>
                  <small>{detAssetCode}</small>
                </span>
                <span>{numberRender(detEAmount)}</span>
                <span>
                  <span className={trendClass(detDurIncome)}>{numberRender(detDurIncome)}</span>
                  <small className={trendClass(detDurYield)}>{percentRender(detDurYield)}</small>
                </span>
              </div>
            )}
          </ReportRows>
        </>
      )}
    </div>
  );
}
