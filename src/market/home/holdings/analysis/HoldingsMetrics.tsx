import { useTranslation } from 'react-i18next';
import type { SummaryCard } from '~/market/data/api/holdingAnalysis';
import { SectionHeader } from '~/ui/cards/SectionHeader';
import { LoadState } from '~/ui/load/LoadState';
import { signOf } from '../signOf';
import type { AnalysisPart } from './HoldingsChart';
import './HoldingsMetrics.css';
import { HoldingsMetricsSkeleton } from './HoldingsSkeletons';

/** Only profits have a colour. */
const PROFITS = ['今日盈亏', '浮动盈亏'];
const NOTHING = ['', '暂无数据', '--', '-', 'N/A'];

const hasMetricDesc = (text: string) => !NOTHING.includes(text.trim());

function MetricTile({ label, value, desc, featured }: SummaryCard) {
  const trend = PROFITS.includes(label) ? signOf(value) : 'flat';
  return (
    <div className={`holdings-metric is-${trend}${featured ? ' is-featured' : ''}`}>
      <dt>{label}</dt>
      <dd className="holdings-metric__value">{value}</dd>
      {hasMetricDesc(desc) && <dd className="holdings-metric__desc">{desc}</dd>}
    </div>
  );
}

export function HoldingsMetrics({ metrics }: { metrics: AnalysisPart<SummaryCard[]> }) {
  const { t } = useTranslation();
  const { status, data } = metrics;
  if (status === 'ready' && !data?.length) return null;
  return (
    <section>
      <SectionHeader title={t('assetsHoldingsMetrics')} />
      {data ? (
        <dl className="holdings-metrics">
          {data.map((card) => (
            <MetricTile key={card.label} {...card} />
          ))}
        </dl>
      ) : (
        <LoadState
          of={metrics}
          placeholder={
            <div className="holdings-metrics">
              <HoldingsMetricsSkeleton />
            </div>
          }
          isLine
        />
      )}
    </section>
  );
}
