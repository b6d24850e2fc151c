import { formatVolumeLots } from '../quotes/quoteNumberFormat';
import { VOLUME_TOP, type ChartTick } from './chartPlot';
import './TrendChart.css';

/** Of a text of 9 units: characters like 万 are square. */
const widthOf = (text: string) =>
  Array.from(text).reduce((sum, sign) => sum + (sign > '\u2e80' ? 9 : 5.2), 0);

/** How much was traded: the most above the bars, the others on a ground of their own, or bars would cross them out. */
export const VolumeTicks = ({ ticks, inShares }: { ticks: readonly ChartTick[]; inShares: boolean }) =>
  ticks.map(({ y, value }, row) => {
    const text = formatVolumeLots(value, inShares);
    return (
      <g key={y}>
        {row > 0 && (
          <rect className="trend-chart-plate" x="3" y={y - 8} width={widthOf(text) + 4} height="10" rx="2" />
        )}
        <text x="5" y={row ? y : VOLUME_TOP - 3}>
          {text}
        </text>
      </g>
    );
  });
