/*
 * Compares the chosen index of a module with its basic one, as three figures over a chart. The
 * returns and the charts are two separate loads, so either can show before the other or without
 * it. Both are named after the pair of indices.
 */
import { type FundModuleData, loadIndexChart, loadIndexReturn } from '~/market/data/api/fundService';
import { formatQuoteNumber } from '~/market/data/quotes/quoteNumberFormat';
import { TrendText } from '~/market/data/quotes/TrendText';
import { trendOfRate } from '~/market/data/lists/listRows';
import { useLoad } from '~/ui/load/useLoad';
import './FundSelectionBlock.css';
import { FundSelectionChart } from './FundSelectionChart';
import { fundSelectionOf } from './fundSelectionModel';

/**
 * A missing side leaves the result undefined, where plain subtraction would give NaN.
 */
const less = (a?: number, b?: number) => (a === undefined || b === undefined ? undefined : a - b);

/** How the house's selection has done in five years. */
export function FundSelectionBlock({ module }: { module: FundModuleData }) {
  const { defaultIndex, basicIndex } = module;
  // Without a default index the key is falsy, and so are the keys built on it. With one, a change
  // of either index makes a new key.
  const key = defaultIndex && `${defaultIndex} ${basicIndex}`;
  const returns = useLoad(key && `returns ${key}`, () =>
    Promise.all([loadIndexReturn(defaultIndex), loadIndexReturn(basicIndex)]),
  ).data;
  const chart = useLoad(key && `charts ${key}`, async () => {
    const [chosen, usual] = await Promise.all([loadIndexChart(defaultIndex), loadIndexChart(basicIndex)]);
    return fundSelectionOf(chosen, usual);
  }).data;
  // Until both returns are there the pair is empty, and the three labels stand with values that
  // are undefined.
  const [chosen, usual] = returns ?? [];
  const excess = less(chosen?.intervalChange, usual?.intervalChange);
  // The drawdown is kept flat, since its sign says nothing of gain or loss.
  const metrics = [
    { label: '近5年收益率', value: chosen?.intervalChange, trend: trendOfRate(chosen?.intervalChange) },
    { label: '近5年最大回撤', value: chosen?.riskMaxdown, trend: 'flat' as const },
    { label: '近5年超额收益', value: excess, trend: trendOfRate(excess) },
  ];
  return (
    <div className="fund-selection">
      <div className="fund-selection__metrics">
        {metrics.map(({ label, value, trend }) => (
          <span key={label}>
            <TrendText trend={trend} className="fund-selection__value">
              {formatQuoteNumber(value, 'percent')}
            </TrendText>
            <small>{label}</small>
          </span>
        ))}
      </div>
      <FundSelectionChart data={chart} />
    </div>
  );
}
