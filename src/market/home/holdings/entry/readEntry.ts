import { parseHoldingNumber } from '~/market/data/api/holdingTexts';

/** A comma that groups no thousands may stand for a decimal point: better ask than read ten times as much. */
const NUMBER = /^(\d*|\d{1,3}(,\d{3})+)(\.\d*)?[万亿KMB]?$/;

/** Reads a number as people write and paste it, such as "1,000", "50k", "５万" or "￥50，000 元"; NaN for what is none. */
export function readEntry(text: string): number {
  const written = text
    .normalize('NFKC')
    .toUpperCase()
    .replace(/[\s¥元股]/g, '');
  return NUMBER.test(written) ? parseHoldingNumber(written) : Number.NaN;
}
