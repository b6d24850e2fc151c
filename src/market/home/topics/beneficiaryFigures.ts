import { formatCompactAmount } from '~/market/data/api/holdingTexts';
import type { TopicBeneficiary } from '~/market/data/api/hotTopics';
import type { QuoteSummary } from '~/market/data/quotes/buildQuoteSummaryMap';
import { formatQuoteNumber, NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';
import { formatSignedPercent, parseChangeNumber } from './changeNumber';

/** Cheap shares move by less than a cent. */
export function beneficiaryPrice(price: string | undefined): string {
  const number = parseChangeNumber(price?.replace(/,/g, ''));
  return formatQuoteNumber(number, 'price', number !== null && number < 10 ? 3 : 2);
}

/** "1.5%" gives "+1.50%"; "" where nobody knows of a change. */
export function beneficiaryChange({ changeRate }: TopicBeneficiary, quote?: QuoteSummary): string {
  const own = parseChangeNumber(changeRate) ? changeRate : '';
  const change = quote?.changeText || own;
  const number = parseChangeNumber(change.replace('%', ''));
  return number === null ? change : formatSignedPercent(number);
}

/** 123,456,789 gives "1.23亿", in English "123.46M". */
export function inflowText(inflow: number | undefined, isEnglish: boolean): string {
  if (inflow === undefined) return NO_VALUE;
  if (isEnglish) return formatCompactAmount(inflow);
  const [size, unit] = Math.abs(inflow) >= 1e8 ? [1e8, '亿'] : [1e4, '万'];
  return (inflow / size).toFixed(2) + unit;
}

const CHAIN_TABS = { 1: '上游', 2: '中游', 3: '下游' } as const;
/** "" shows all. */
export type ChainTab = '' | '1' | '2' | '3';

/** Where nobody has a place in the chain, the tabs would all be empty. */
export function beneficiariesOf(
  list: readonly TopicBeneficiary[],
  tab: ChainTab,
): readonly TopicBeneficiary[] {
  if (!tab || !list.some(({ chainPosition }) => chainPosition)) return list;
  return list.filter(({ chainPosition }) => chainPosition === CHAIN_TABS[tab]);
}

/** "" for a company without a place in the chain. */
export function chainLabelOf({ chainPosition, chainName, chainSegment }: TopicBeneficiary): string {
  return chainPosition && (chainName || chainSegment || chainPosition);
}
