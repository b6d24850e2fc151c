import { useTranslation } from 'react-i18next';
import type { SummaryCard } from '~/market/data/api/holdingAnalysis';
import { SectionHeader } from '~/ui/cards/SectionHeader';
import { signOf } from '../signOf';
import './HoldingsMetrics.css';

/** Only profits have a colour. */
const PROFITS = ['今日盈亏', '浮动盈亏'];
const NOTHING = ['', '暂无数据', '--', '-', 'N/A'];

const hasMetricDesc = (text: string) => !NOTHING.includes(text.trim());

/** Key figures; grey tiles while there are none yet. */
export function HoldingsMetrics({ cards }: { cards?: readonly SummaryCard[] }) {
  const { t } = useTranslation();
  return (
    <section>
      <SectionHeader title={t('assetsHoldingsMetrics')} />
      <dl className="holdings-metrics" aria-busy={!cards}>
        {cards
          ? cards.map(({ label, value, desc, featured }) => (
              <div
                key={label}
                className={`holdings-metric is-${PROFITS.includes(label) ? signOf(value) : 'flat'}${featured ? ' is-featured' : ''}`}
              >
                <dt>{label}</dt>
                <dd className="holdings-metric__value">{value}</dd>
                {hasMetricDesc(desc) && <dd className="holdings-metric__desc">{desc}</dd>}
              </div>
            ))
          : Array.from({ length: 4 }, (_, position) => (
              <div key={position} className="holdings-metric is-waiting" />
            ))}
      </dl>
    </section>
  );
}
