// Bounds and steps of value axes, so that their labels are round and two axes share one grid.

/** Empty where the values allow no scale. */
export interface AxisScale {
  min: number;
  max: number;
  interval: number;
  /** `min` and `max` included. */
  tickCount: number;
}

type Values = readonly (number | null | undefined)[];

const finite = (values: Values): number[] =>
  values.filter((value): value is number => typeof value === 'number' && Number.isFinite(value));

/** Without the dust of binary fractions. */
const clean = (number: number) => Number(number.toPrecision(12));

function valueRange(values: number[]): [low: number, high: number] | null {
  if (!values.length) return null;
  const [first] = values;
  if (values.length === 1 && first) return [first - Math.abs(first) / 10, first + Math.abs(first) / 10];
  const [low, high] = [Math.min(...values), Math.max(...values)];
  if (low < high) return [low, high];
  if (first === 0) return [0, 1];
  return first < 0 ? [first, 0] : [0, first];
}

/** Of the next power of ten above a raw step. */
const FACTORS = [
  0.01, 0.015, 0.02, 0.025, 0.03, 0.04, 0.05, 0.1, 0.12, 0.15, 0.2, 0.25, 0.3, 0.4, 0.5, 0.6, 1,
];

function niceStep(raw: number): number {
  const exponent = Math.trunc(Math.log10(raw));
  const magnitude = 10 ** exponent === raw ? raw : 10 ** (exponent + 1);
  return (FACTORS.find((factor) => factor >= raw / magnitude) ?? 1) * magnitude;
}

function niceStepScale(values: number[], tickCount: number): AxisScale | null {
  const range = valueRange(values);
  if (!range || tickCount <= 1) return null;
  const raw = (range[1] - range[0]) / (tickCount - 1);
  const step = raw > 0 ? niceStep(raw) : 0;
  if (!(step > 0)) return null;
  // A bound that is a multiple already stays as it is.
  const outward = (bound: number, round: (number: number) => number) =>
    Number.isInteger(bound / step) ? bound : round(bound / step) * step;
  const [low, high] = [outward(range[0], Math.floor), outward(range[1], Math.ceil)];
  const intervals = Math.round((high - low) / step);
  if (intervals <= 0) return null;
  return {
    min: clean(low),
    max: clean(high),
    interval: clean((high - low) / intervals),
    tickCount: intervals + 1,
  };
}

/** Exactly so many ticks: the smallest round step with which they reach over all values. */
function exactScale(values: number[], tickCount: number): AxisScale | null {
  const range = valueRange(values);
  if (!range || tickCount < 2) return null;
  const [low, high] = range;
  let step = niceStep((high - low) / (tickCount - 1));
  for (let attempt = 0; attempt < 8; attempt += 1) {
    const min = clean(Math.floor(low / step) * step);
    const max = clean(min + step * (tickCount - 1));
    if (max >= high) return { min, max, interval: clean(step), tickCount };
    step = niceStep(step * 1.01);
  }
  return null;
}

export function niceAxisScale(values: Values, tickCount = 6, exactTickCount = false): Partial<AxisScale> {
  const numbers = finite(values);
  const scale = niceStepScale(numbers, tickCount);
  if (scale && (!exactTickCount || scale.tickCount === tickCount)) return scale;
  return exactScale(numbers, tickCount) ?? {};
}

/** The right axis has as many ticks as the left one. */
export function dualAxisScale(
  leftValues: Values,
  rightValues: Values,
  tickCount = 6,
): { left: Partial<AxisScale>; right: Partial<AxisScale> } {
  const left = niceAxisScale(leftValues, tickCount);
  return {
    left,
    right: niceAxisScale(rightValues, left.tickCount ?? tickCount, left.tickCount !== undefined),
  };
}
