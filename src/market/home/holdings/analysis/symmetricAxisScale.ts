/** 1, 2, 5 or 10 times a power of ten. */
function niceCeiling(value: number): number {
  const power = 10 ** Math.floor(Math.log10(value));
  const times = [1, 2, 5].find((step) => value / power <= step) ?? 10;
  return power * times;
}

/** How many decimals a step of the axis needs. */
function axisDecimals(step: number): number {
  const power = Math.floor(Math.log10(step));
  const first = Number((step / 10 ** power).toFixed(6));
  return Math.max(0, Number.isInteger(first) ? -power : 1 - power);
}

/** How far an axis goes to either side of 0, with some room beyond the longest bar. */
export function symmetricAxisScale(values: readonly number[]): { limit: number; decimals: number } {
  const most = Math.max(...values.map(Math.abs));
  if (!Number.isFinite(most) || most <= 0) return { limit: 1, decimals: 1 };
  const limit = niceCeiling(1.15 * most);
  return { limit, decimals: axisDecimals(limit / 2) };
}
