import { type Fields, textOf } from '~/app/base/records/read';
import { firstPresent, presentText } from './aliases';
import { recordsIn } from './extractList';
import {
  formatAmountText,
  formatRatioPercentText,
  formatSignedRatioText,
  isPlaceholder,
  type NumberLocale,
  readNumber,
} from './holdingTexts';

/** One holding as it is shown; texts are "--" without a value. */
export interface HoldingRecord {
  code: string;
  name: string;
  price: string;
  percent: string;
  quantity: string;
  /** Not rounded: a sale is measured against it. */
  quantityValue?: number;
  cost: string;
  marketValue: string;
  pnl: string;
  pnlValue?: number;
  weight: string;
}

const CODES = [
  'PortfolioSymbolID',
  'portfolioSymbolId',
  'code',
  'zoltCode',
  'zoltcode',
  'ZOLTCODE',
  'symbol',
  'DetAssetCode',
  'DetSubjectCode',
];

const codesIn = (row: Fields) => CODES.map((name) => textOf(row[name])).filter(Boolean);

/** The performance reply knows profits better than the report does. */
function performanceRows(reply: unknown): Map<string, Fields> {
  const rows = new Map<string, Fields>();
  for (const row of recordsIn(reply)) {
    for (const code of codesIn(row)) if (!rows.has(code)) rows.set(code, row);
  }
  return rows;
}

/** Funds cost tenths of a cent. */
function priceText(value: unknown): string {
  const price = readNumber(value);
  if (price === undefined) return isPlaceholder(value) ? '--' : textOf(value);
  const [, decimals = ''] = String(price).split('.');
  return price.toFixed(Math.min(4, Math.max(2, decimals.length)));
}

interface HoldingOptions {
  performancePayload?: unknown;
  numberLocale?: NumberLocale;
}

export function normalizeHoldings(
  reply: unknown,
  { performancePayload, numberLocale = 'zh' }: HoldingOptions = {},
): HoldingRecord[] {
  const performance = performanceRows(performancePayload);
  const amount = (value: unknown) => formatAmountText(value, '--', numberLocale);
  return recordsIn(reply).flatMap((row) => {
    const code = presentText(
      row,
      'code',
      'zoltCode',
      'zoltcode',
      'ZOLTCODE',
      'symbol',
      'DetAssetCode',
      'DetSubjectCode',
    );
    const name = presentText(row, 'name', 'secName', 'securityName', 'NAME', 'DetAssetName');
    if (!code || !name) return [];
    const known = codesIn(row).find((one) => performance.has(one));
    const floating = known && performance.get(known)?.DetEFloatIncome;
    const profit = isPlaceholder(floating)
      ? firstPresent(row, 'pnl', 'profit', 'floatPnl', 'DetEUD')
      : floating;
    const price = firstPresent(row, 'price', 'lastPrice', 'MATCH', 'DetEPrice');
    const quantity = firstPresent(row, 'quantity', 'volume', 'holdingVolume', 'DetEHoldQty');
    return [
      {
        code,
        name,
        price: isPlaceholder(price) ? '--' : textOf(price),
        percent: formatSignedRatioText(
          firstPresent(row, 'percent', 'changeRange', 'CHANGERANGE', 'DetEUDRate'),
        ),
        quantity: amount(quantity),
        quantityValue: readNumber(quantity),
        // A price is never shortened.
        cost: priceText(firstPresent(row, 'cost', 'costPrice', 'avgCost', 'DetEBPrice')),
        marketValue: amount(firstPresent(row, 'marketValue', 'mv', 'value', 'DetEAmount')),
        pnl: amount(profit),
        pnlValue: readNumber(profit),
        weight: formatRatioPercentText(firstPresent(row, 'weight', 'positionWeight', 'DetEWeight')),
      },
    ];
  });
}
