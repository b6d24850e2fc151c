import { numberFormat } from '~/app/base/text/numberFormat';
import { CHART_PALETTE } from '~/ui/charts/chartPalette';
import './BankCharts.css';
import './BankDetailCard.css';
import type { HoldingScale } from './loadBankProductDetail';

const LEFT = 58;
const WIDTH = 276;
const BASE = 164;
const HEIGHT = 152;
const COLORS = CHART_PALETTE.slice(0, 8);
const colorAt = (place: number) => COLORS[place % COLORS.length];

/** A round step, four of which reach over the highest bar; in 万元. */
export function holdScaleStep(highest: number): number {
  const quarter = Math.max(1, highest) / 4;
  const magnitude = 10 ** Math.max(0, Math.trunc(Math.log10(quarter)));
  return Math.ceil(quarter / magnitude) * magnitude;
}

/** Bars from the base line upwards, one for each quarter's end. */
export function holdScaleBars(rows: readonly HoldingScale[]) {
  const names = [...new Set(rows.map(({ name }) => name))];
  const dates = [...new Set(rows.map(({ date }) => date))];
  const rowsOf = (date: string) => rows.filter((row) => row.date === date);
  const total = (some: readonly HoldingScale[]) => some.reduce((sum, { amount }) => sum + amount / 1e4, 0);
  const step = holdScaleStep(Math.max(...dates.map((date) => total(rowsOf(date)))));
  const slot = WIDTH / Math.max(1, dates.length);
  const width = Math.min(24, 0.55 * slot);
  const bars = dates.map((date, place) => {
    let top = BASE;
    const pieces = rowsOf(date).map(({ name, amount }) => {
      const height = Math.max(1, (amount / 1e4 / (4 * step)) * HEIGHT);
      top -= height;
      return { name, y: top, height, color: colorAt(names.indexOf(name)) };
    });
    return { date, x: LEFT + slot * place + (slot - width) / 2, pieces };
  });
  return { names, step, width, bars };
}

/** How much the largest holdings came to, quarter by quarter. */
export function BankHoldScaleChart({ rows }: { rows: readonly HoldingScale[] }) {
  if (!rows.length) return <p className="bank-detail-card__empty">暂无持仓规模数据</p>;
  const { names, step, width, bars } = holdScaleBars(rows);
  return (
    <div className="bank-chart">
      <svg viewBox="0 0 342 224" role="img" aria-label="前十持仓规模变动">
        {[0, 1, 2, 3, 4].map((place) => {
          const y = BASE - (place / 4) * HEIGHT;
          return (
            <g key={place}>
              <line x1={LEFT} x2={LEFT + WIDTH} y1={y} y2={y} />
              <text x="53" y={y} dy="3" textAnchor="end">
                {numberFormat.toThousands(place * step, 0)}万元
              </text>
            </g>
          );
        })}
        {bars.map(({ date, x, pieces }) => {
          const middle = x + width / 2;
          return (
            <g key={date}>
              {pieces.map(({ name, y, height, color }) => (
                <rect key={name} x={x} y={y} width={width} height={height} fill={color} />
              ))}
              <text x={middle} y="177" textAnchor="end" transform={`rotate(-38 ${middle} 177)`}>
                {date}
              </text>
            </g>
          );
        })}
      </svg>
      <ul className="bank-chart__legend">
        {names.map((name, place) => (
          <li key={name}>
            <i style={{ background: colorAt(place) }} />
            {name}
          </li>
        ))}
      </ul>
    </div>
  );
}
