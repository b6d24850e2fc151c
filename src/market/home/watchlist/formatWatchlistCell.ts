import { amountText } from '~/app/base/text/amountText';
import { numberLocale, type NumberLocale } from '~/market/data/api/holdingTexts';
import { NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';

interface CellFormat {
  kind: 'price' | 'percent' | 'amount';
  /** A plus stands before a price or per cent above 0. */
  isSigned?: boolean;
  locale?: NumberLocale;
}

const twoDecimals = new Intl.NumberFormat('en-US', { minimumFractionDigits: 2, maximumFractionDigits: 2 });

/** Reads "-1,234.5%"; null for what is no number. */
export function parseSignedNumber(text: string): number | null {
  const plain = text.replace(/[,，\s]/g, '');
  const digits = plain.replace(/[%+-]/g, '');
  const number = Number(digits);
  if (!digits || !Number.isFinite(number)) return null;
  return plain.startsWith('-') ? -number : number;
}

/** A figure of a quote, always with two decimals: "1,234.50", "-0.50%", "1.23亿". */
export function formatWatchlistCell(
  value: string | undefined,
  { kind, isSigned = false, locale = numberLocale() }: CellFormat,
): string {
  const number = parseSignedNumber(value ?? '');
  if (number === null) return NO_VALUE;
  if (kind === 'amount') {
    return amountText(number, { language: locale === 'en' ? 'en-US' : 'zh-CN', isGrouped: true });
  }
  const plus = isSigned && number > 0 ? '+' : '';
  return plus + twoDecimals.format(number) + (kind === 'percent' ? '%' : '');
}
