const PAGE_SIZE = 10;

/** The entries from `start` on, and where the next page begins: behind the last one it is the first again. */
export function popularPage<Entry>(list: readonly Entry[], start: number) {
  const from = start < list.length ? start : 0;
  const end = from + PAGE_SIZE;
  return {
    entries: list.slice(from, end),
    next: end < list.length ? end : 0,
    hasOthers: list.length > PAGE_SIZE,
  };
}

/** A change in per cent with the decimals of its quote: "+1.2345" gives "+1.23%". */
export function changePercentText(percent: string, precision: number | null): string {
  const text = percent.trim();
  if (!text) return '';
  const plain = text.endsWith('%') ? text : `${text}%`;
  if (precision === null || !Number.isInteger(precision) || precision < 0 || precision > 20) return plain;
  const digits = text.replace(/[%+,]/g, '').trim();
  const number = Number(digits);
  if (!digits || !Number.isFinite(number)) return plain;
  return `${text.startsWith('+') && number >= 0 ? '+' : ''}${number.toFixed(precision)}%`;
}
