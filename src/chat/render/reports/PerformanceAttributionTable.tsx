/*
 * Draws the attribution entries of a back-test in four columns: position, asset, market value, and
 * profit with its yield. numberRender and percentRender write the figures first, and Trend picks
 * its class from the finished text, so the mark fits the rounded figure that the reader sees.
 * ReportRows numbers the rows.
 */
import { useTranslation } from 'react-i18next';
import type { AttributionEntry } from './backTestReport';
import { numberRender, percentRender } from './numberRender';
import './reports.css';
import { ReportRows } from './ReportRows';

interface PerformanceAttributionTableProps {
  entries: AttributionEntry[];
  /**
   * While true, a status line replaces the table, even when entries still holds rows of an earlier
   * load.
   */
  loading: boolean;
}

/** By what is written: a loss of 0.00% is none. */
function Trend({ as: Part, text }: { as: 'span' | 'small'; text: string }) {
  // The minus is tested first, because "-12.50" also holds digits from 1 to 9. "3.10" gives is-up,
  // "0.00" has no such digit and gets no class, and neither does "--", where no digit follows the
  // first minus.
  const trend = /^-\d/.test(text) ? 'is-down' : /[1-9]/.test(text) ? 'is-up' : undefined;
  return <Part className={trend}>{text}</Part>;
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
                  <Trend as="span" text={numberRender(detDurIncome)} />
                  <Trend as="small" text={percentRender(detDurYield)} />
                </span>
              </div>
            )}
          </ReportRows>
        </>
      )}
    </div>
  );
}
