export interface NiceAxis {
  min: number;
  max: number;
  step: number;
  ticks: number[];
}

const STEPS = [1, 1.2, 1.5, 2, 2.5, 3, 4, 5, 6, 10];
const MOST_TICKS = 20;

function rangeOf(values: readonly number[]): [low: number, high: number] {
  const [low, high] = [Math.min(...values), Math.max(...values)];
  if (low < high) return [low, high];
  const apart = Math.abs(low) / 10 || 1;
  return [low - apart, high + apart];
}

/** An axis around these values that counts in round steps. */
export function niceAxis(values: readonly number[], count = 6): NiceAxis {
  if (!values.length) return { min: 0, max: 1, step: 1, ticks: [0, 1] };
  const [low, high] = rangeOf(values);
  const raw = (high - low) / (count - 1);
  const power = 10 ** Math.floor(Math.log10(raw));
  const step = (STEPS.find((factor) => factor >= raw / power) ?? 10) * power;
  const [first, last] = [Math.floor(low / step), Math.ceil(high / step)];
  const clean = (value: number) => Number(value.toFixed(10));
  const ticks = Array.from({ length: Math.min(MOST_TICKS, last - first + 1) }, (_, place) =>
    clean((first + place) * step),
  );
  return { min: clean(first * step), max: clean(last * step), step, ticks };
}
