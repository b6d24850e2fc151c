import { useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { FinancialBarLineChart } from '~/market/cards/charts/FinancialBarLineChart';
import { NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';
import type { CardProps } from '../CardProps';
import { DataCard } from '../DataCard';
import { useCard } from '../useCard';
import {
  buildIndicatorBars,
  type IndicatorRow,
  type IndicatorTooltip,
  type KeyIndicator,
  keyIndicators,
  keyIndicatorsOf,
} from './keyIndicators';
import './KeyIndicatorsCard.css';

const TEXTS = { empty: 'assetsStockKeyIndicatorsEmpty', error: 'assetsStockKeyIndicatorsError' };
const QUARTERS = ['一季度', '二季度', '三季度', '四季度'];

const valueText = (value: number | undefined, unit: KeyIndicator['unit']) =>
  value === undefined || !Number.isFinite(value)
    ? NO_VALUE
    : (unit === 'amount' ? value / 1e8 : value).toLocaleString('zh-CN', { maximumFractionDigits: 2 });

const withUnit = (value: number | undefined, unit: KeyIndicator['unit'], amount: string, decimal = '') => {
  const text = valueText(value, unit);
  return text === NO_VALUE ? text : text + { amount, percent: '%', decimal }[unit];
};
const axisText = (value: number, unit: KeyIndicator['unit']) =>
  value === 0 ? '0' : withUnit(value, unit, '亿元', '元');

function Reading({
  label,
  unit,
  tooltip,
}: {
  label: string;
  unit: KeyIndicator['unit'];
  tooltip: IndicatorTooltip;
}) {
  const { total, quarters, line } = tooltip;
  return (
    <>
      {label}: {withUnit(total, unit, '亿元')}
      {quarters.map((value, index) => (
        <div key={QUARTERS[index]}>
          {QUARTERS[index]}: {withUnit(value, unit, '亿')}
        </div>
      ))}
      <div className={line < 0 ? 'is-negative' : line >= 0 ? 'is-positive' : undefined}>
        同比: {withUnit(line, 'percent', '')}
      </div>
    </>
  );
}

function KeyIndicatorChart({ data, indicator }: { data: readonly IndicatorRow[]; indicator: KeyIndicator }) {
  const { t } = useTranslation();
  const bars = useMemo(() => buildIndicatorBars(data, indicator), [data, indicator]);
  const { key, labelKey, unit } = indicator;
  if (!bars.length)
    return (
      <p className="orvex-assets-stock-detail__business-card-state">{t('assetsStockKeyIndicatorsEmpty')}</p>
    );
  return (
    <FinancialBarLineChart
      groups={bars}
      ariaLabel={key}
      legacyPrefix="orvex-assets-stock-detail__key-indicators"
      barLabel={t(labelKey)}
      lineLabel="同比"
      formatAxisValue={(value) => axisText(value, unit)}
      formatLineAxisValue={(value) => axisText(value, 'percent')}
      formatBarValue={(value) => valueText(value, unit)}
      renderTooltip={({ label, tooltip }) =>
        tooltip && <Reading label={label} unit={unit} tooltip={tooltip} />
      }
    />
  );
}

/** What a company earns, year by year. */
export function KeyIndicatorsCard({ zoltCode, cardKey, title }: CardProps) {
  const { t } = useTranslation();
  const indicators = keyIndicatorsOf(zoltCode);
  const [chosen, setChosen] = useState(indicators[0].key);
  const state = useCard(keyIndicators, [zoltCode]);
  const indicator = indicators.find(({ key }) => key === chosen) ?? indicators[0];
  return (
    <DataCard
      cardKey={cardKey}
      className="orvex-assets-stock-detail__key-indicators"
      title={title}
      tabs={indicators.map(({ key, labelKey }) => ({ key, label: t(labelKey) }))}
      activeTab={indicator.key}
      onTabChange={setChosen}
      state={state}
      texts={TEXTS}
    >
      {state.data && <KeyIndicatorChart data={state.data} indicator={indicator} />}
    </DataCard>
  );
}
