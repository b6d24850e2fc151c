/** Items take them in the order in which they are drawn. */
const HOLDINGS_CHART_PALETTE = [
  '#0596b3',
  '#179b4a',
  '#f06f13',
  '#e22c2f',
  '#7c5cbf',
  '#2e8b8b',
  '#c58f1c',
  '#4a7fd6',
];

export const colourAt = (position: number): string =>
  HOLDINGS_CHART_PALETTE[position % HOLDINGS_CHART_PALETTE.length];

/** "20.2%" gives 20.2; what is no plain number counts as nothing. */
export const percentOf = (text: string): number => Number(text.replace('%', '').trim()) || 0;

export const roundTo = (value: number, digits: number): number => Number(value.toFixed(digits));
