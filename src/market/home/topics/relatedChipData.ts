import type { HotEvent } from '~/market/data/api/hotTopics';
import type { QuoteSummary } from '~/market/data/quotes/buildQuoteSummaryMap';

/** An index or a stock that a topic is about. */
export interface RelatedChipData {
  type: 'index' | 'stock';
  /** "" when only its name is known. */
  zoltCode: string;
  name: string;
  /** In per cent, as the service sent it with the topic; "" when it didn't. */
  change: string;
}

export type QuoteMap = ReadonlyMap<string, QuoteSummary>;

/** The topic's indices that can be named, else the one that the service names beside it. */
export function relatedIndexChips(topic: HotEvent, quotes?: QuoteMap): RelatedChipData[] {
  const named = topic.relatedIndices.flatMap(({ zoltCode, name, changeRate }): RelatedChipData[] => {
    const code = zoltCode.toUpperCase();
    return name || quotes?.has(code) ? [{ type: 'index', zoltCode: code, name, change: changeRate }] : [];
  });
  if (named.length || !(topic.indexZoltCode || topic.indexName)) return named;
  const { indexZoltCode, indexName, indexChange } = topic;
  return [{ type: 'index', zoltCode: indexZoltCode.toUpperCase(), name: indexName, change: indexChange }];
}

/** Each stock once. */
export function relatedStockChips({ relatedStocks }: HotEvent): RelatedChipData[] {
  const byCode = new Map<string, RelatedChipData>();
  for (const { zoltCode, name, changeRate } of relatedStocks) {
    if (zoltCode && !byCode.has(zoltCode))
      byCode.set(zoltCode, { type: 'stock', zoltCode, name: name || zoltCode, change: changeRate });
  }
  return [...byCode.values()];
}
