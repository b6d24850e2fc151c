import { toneOf, type Tone } from './chartPlot';
import type { KlineChartModel } from './klineModel';
import type { MinuteChartModel } from './minuteModel';

/** What the crosshair tells of the point beside the finger. */
export interface Reading {
  index: number;
  y: number;
  text: string;
  tone: Tone;
}

function nearest(xs: readonly number[], x: number): number {
  let best = 0;
  xs.forEach((candidate, index) => {
    if (Math.abs(candidate - x) < Math.abs(xs[best] - x)) best = index;
  });
  return best;
}

const signed = (rate: number): string => `${rate >= 0 ? '+' : ''}${rate.toFixed(2)}%`;
const changeOf = (from: number, to: number): number => (from === 0 ? 0 : ((to - from) / from) * 100);

/** The point nearest to `x`; null in an empty chart. */
export function findReading(
  x: number,
  model: MinuteChartModel | KlineChartModel | null,
  precision: number,
): Reading | null {
  if (!model || model.mapped.length === 0) return null;
  if ('baseline' in model) {
    const index = nearest(
      model.mapped.map((minute) => minute.x),
      x,
    );
    const { point, y } = model.mapped[index];
    const change = changeOf(model.baseline, point.price);
    return { index, y, text: `${point.price.toFixed(precision)}  ${signed(change)}`, tone: toneOf(change) };
  }
  const index = nearest(
    model.mapped.map(({ centerX }) => centerX),
    x,
  );
  const { bar, closeY, trend } = model.mapped[index];
  const day = (bar.day || bar.time).replace(/^\d{4}(\d\d)(\d\d)$/, '$1/$2');
  const [open, high, low, close] = [bar.open, bar.high, bar.low, bar.close].map((price) =>
    Number.isFinite(price) ? price.toFixed(precision) : '--',
  );
  const text = `${day}  O${open} H${high} L${low} C${close} ${signed(changeOf(bar.open, bar.close))}`;
  return { index, y: closeY, text, tone: trend };
}
