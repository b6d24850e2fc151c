/*
 * Chooses which figures stand below a price, by the kind of security. Short rows of key, label
 * ending, number format and tone are widened once, when the module loads, into shared lists of
 * metrics. quoteMetrics then only picks a pair of those lists and reads no quote itself. It hands
 * out the same arrays on every call, so a caller that sorted or changed one in place would change
 * it for later callers too.
 */
import { SecurityTemplateType, isIndexTemplate } from '~/market/data/calendar/securityKind';
import type { formatQuoteNumber } from '~/market/data/quotes/quoteNumberFormat';

export interface QuoteMetric {
  /** In the quote's `metrics`, else in the quote itself. */
  key: string;
  labelKey: string;
  /**
   * Taken from the second parameter of formatQuoteNumber, so a format that function doesn't accept
   * fails to compile here.
   */
  kind: Parameters<typeof formatQuoteNumber>[1];
  /** Always in this colour, or in that of its sign. */
  tone?: 'rise' | 'fall' | 'sign';
}

type Row = [key: string, label: string, kind: QuoteMetric['kind'], tone?: QuoteMetric['tone']];

/**
 * Joins prefix and ending into the translation key: 'assetsStockDetail' + 'Open' and 'assets' +
 * 'StockDetailOpen' give the same key. A row of three entries leaves tone undefined.
 */
const metrics = (labels: string, rows: Row[]): QuoteMetric[] =>
  rows.map(([key, label, kind, tone]) => ({ key, labelKey: labels + label, kind, tone }));

const ofStocks = metrics('assetsStockDetail', [
  ['open', 'Open', 'price'],
  ['high', 'High', 'price'],
  ['low', 'Low', 'price'],
  ['turnover', 'Turnover', 'amount'],
  ['turnoverRate', 'ChangeHandRate', 'percent'],
  ['wVolumeRatio', 'WVolumeRatio', 'number'],
  ['earningsPerShare', 'EarningsPerShare', 'number'],
  ['peTtm', 'PeTtm', 'number'],
  ['marketCap', 'MarketCap', 'amount'],
]);

const moreOfStocks = metrics('assetsStockDetail', [
  ['averagePrice', 'AveragePrice', 'price'],
  ['highLimit', 'HighLimit', 'price', 'rise'],
  ['lowLimit', 'LowLimit', 'price', 'fall'],
  ['volumeRatio', 'VolumeRatio', 'number'],
  ['orderDifference', 'OrderDifference', 'count'],
  ['orderRatio', 'OrderRatio', 'percent'],
  ['volume', 'Volume', 'amount'],
  ['outerVolume', 'OuterVolume', 'amount', 'rise'],
  ['innerVolume', 'InnerVolume', 'amount', 'fall'],
  ['amplitude', 'Amplitude', 'percent'],
  ['afterHoursAmount', 'AfterHoursAmount', 'amount'],
  ['afterHoursVolume', 'AfterHoursVolume', 'amount'],
  ['pb', 'Pb', 'number'],
  ['dividendYieldTtm', 'DividendYieldTtm', 'number'],
  ['totalCapital', 'TotalCapital', 'amount'],
]);

/**
 * Read in threes, the order matters: the last three are the counts of up, same and down.
 */
const ofIndices = metrics('assetsStockDetail', [
  ['volume', 'Volume', 'amount'],
  ['high', 'High', 'price'],
  ['preClose', 'PreClose', 'price'],
  ['turnover', 'Turnover', 'amount'],
  ['low', 'Low', 'price'],
  ['open', 'Open', 'price'],
  ['upTotal', 'IndexUpTotal', 'count', 'rise'],
  ['sameTotal', 'IndexSameTotal', 'count'],
  ['downTotal', 'IndexDownTotal', 'count', 'fall'],
]);

const moreOfIndices = metrics('assetsStockDetail', [
  ['peTtm', 'PeTtm', 'number'],
  ['pb', 'Pb', 'number'],
  ['changeYearBegin', 'IndexYtd', 'signedPercent', 'sign'],
]);

/**
 * The prefix is shorter here because the labels come from two families, StockDetail and Commodity.
 */
const ofFutures = metrics('assets', [
  ['open', 'StockDetailOpen', 'price'],
  ['volume', 'CommodityTotalVolume', 'amount'],
  ['currentVolume', 'CommodityCurrentVolume', 'amount'],
  ['high', 'StockDetailHigh', 'price'],
  ['position', 'CommodityPosition', 'amount'],
  ['outerVolume', 'StockDetailOuterVolume', 'amount', 'rise'],
  ['low', 'StockDetailLow', 'price'],
  ['positionChange', 'CommodityPositionChange', 'amount'],
  ['innerVolume', 'StockDetailInnerVolume', 'amount', 'fall'],
]);

/** What futures abroad and spot prices have in place of a domestic future's figures. */
const OTHERWISE: Partial<Record<string, Partial<QuoteMetric>>> = {
  currentVolume: { key: 'deltaVolume' },
  high: { labelKey: 'assetsCommodityHighPrice' },
  low: { labelKey: 'assetsCommodityLowPrice' },
};
/**
 * Lays each replacement over the domestic metric with the same key and keeps the order.
 * currentVolume thus reads deltaVolume but keeps its label and format. A key without a replacement
 * spreads undefined, which adds nothing.
 */
const ofOtherCommodities = ofFutures.map((metric) => ({ ...metric, ...OTHERWISE[metric.key] }));

/** The figures below a price, three in a row: those at first sight, and those behind a tap. */
export function quoteMetrics(template: SecurityTemplateType): { first: QuoteMetric[]; more: QuoteMetric[] } {
  // Must come before the prefix test, or a domestic future whose value starts with 'commodity'
  // would get the other list.
  if (template === SecurityTemplateType.commodityDomesticFuture) return { first: ofFutures, more: [] };
  if (template.startsWith('commodity')) return { first: ofOtherCommodities, more: [] };
  // Whatever is neither a commodity nor an index is shown as a stock, so a new template lands
  // there unless it gets a branch.
  return isIndexTemplate(template)
    ? { first: ofIndices, more: moreOfIndices }
    : { first: ofStocks, more: moreOfStocks };
}
