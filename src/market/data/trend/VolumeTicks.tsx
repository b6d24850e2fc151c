import { formatVolumeLots } from '../quotes/quoteNumberFormat';
import { VOLUME_TOP, type ChartTick } from './chartPlot';
import './TrendChart.css';

/** Of a text of 9 units: characters like 万 are square. */
const widthOf = (text: string) =>
  Array.from(text).reduce((sum, sign) => sum + (sign > '\u2e80' ? 9 : 5.2), 0);

/** How much was traded, within the bars' band and on a ground of its own, or bars would cross it out. */
export const VolumeTicks = ({ ticks, inShares }: { ticks: readonly ChartTick[]; inShares: boolean }) =>
  ticks.map(({ y, value }) => {
    const text = formatVolumeLots(value, inShares);
    const baseline = Math.max(y, VOLUME_TOP + 9);
    return (
      <g key={y}>
        <rect
          className="trend-chart-plate"
          x="3"
          y={baseline - 8}
          width={widthOf(text) + 4}
          height="10"
          rx="2"
        />
        <text x="5" y={baseline}>
          {text}
        </text>
      </g>
    );
  });
