import { amountText } from '~/app/base/text/amountText';
import type { SecurityTemplateType } from '~/market/data/calendar/securityKind';
import { NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';
import type { FundPeriod } from '../quote/SecurityQuote';

type FundCardKind = 'money' | 'trade' | 'hkTrade' | 'otc';

const KINDS: Partial<Record<SecurityTemplateType, FundCardKind>> = {
  fund_money: 'money',
  fund_trade: 'trade',
  fund_hk_trade: 'hkTrade',
  fund_abroad_trade: 'hkTrade',
};

export const fundPriceCardKind = (template: SecurityTemplateType): FundCardKind => KINDS[template] ?? 'otc';

export const FUND_CARD_TITLES: Record<FundCardKind, string> = {
  money: 'assetsFundPriceCardMoneyTitle',
  trade: 'assetsFundPriceCardTradeTitle',
  hkTrade: 'assetsFundPriceCardHkTradeTitle',
  otc: 'assetsFundPriceCardOtcTitle',
};

type Entry<Key extends string = string> = readonly [key: Key, labelKey: string];

/** Three in a row: what the day brought, by where the fund is traded. */
export const EXCHANGE_GRIDS: Record<'trade' | 'hkTrade', readonly Entry[]> = {
  trade: [
    ['open', 'assetsStockDetailOpen'],
    ['freeShares', 'assetsFundFloatShares'],
    ['listedMarketValue', 'assetsFundFloatValue'],
    ['high', 'assetsStockDetailHigh'],
    ['volume', 'assetsStockDetailVolume'],
    ['turnoverRate', 'assetsStockDetailChangeHandRate'],
    ['low', 'assetsStockDetailLow'],
    ['turnover', 'assetsStockDetailTurnover'],
    ['averagePrice', 'assetsStockDetailAveragePrice'],
    ['iopv', 'assetsFundIopv'],
    ['premiumDiscountRatio', 'assetsFundPremiumDiscountRate'],
    ['discountRate', 'assetsFundDiscountRate'],
  ],
  hkTrade: [
    ['preClose', 'assetsStockDetailPreClose'],
    ['iopv', 'assetsFundNav'],
    ['open', 'assetsStockDetailOpen'],
    ['high', 'assetsStockDetailHigh'],
    ['volume', 'assetsStockDetailVolume'],
    ['turnoverRate', 'assetsStockDetailChangeHandRate'],
    ['low', 'assetsStockDetailLow'],
    ['turnover', 'assetsStockDetailTurnover'],
    ['volumeRatio', 'assetsStockDetailVolumeRatio'],
  ],
};

export const PERIOD_GRID: readonly Entry<FundPeriod>[] = [
  ['oneMonth', 'assetsFundPeriod1M'],
  ['oneYear', 'assetsFundPeriod1Y'],
  ['ytd', 'assetsFundPeriodYTD'],
  ['threeMonth', 'assetsFundPeriod3M'],
  ['threeYear', 'assetsFundPeriod3Y'],
  ['sinceInception', 'assetsFundPeriodSinceInception'],
  ['sixMonth', 'assetsFundPeriod6M'],
  ['fiveYear', 'assetsFundPeriod5Y'],
  ['annualizedReturn', 'assetsFundPeriodAnnualizedReturn'],
];

const amount = (value: number) => amountText(value, { language: 'zh-CN', smallDigits: 0 });
const price = (value: number) => value.toFixed(3);
const percent = (value: number) => `${value.toFixed(2)}%`;

const FORMATS: Partial<Record<string, (value: number) => string>> = {
  open: price,
  preClose: price,
  high: price,
  low: price,
  volume: amount,
  turnover: amount,
  freeShares: amount,
  listedMarketValue: amount,
  turnoverRate: percent,
  premiumDiscountRatio: percent,
  discountRate: percent,
  averagePrice: (value) => value.toFixed(4),
  volumeRatio: (value) => value.toFixed(2),
};

export function formatFundQuoteValue(key: string, value: unknown): string {
  const text = String(value ?? '')
    .replace(/[%+,]/g, '')
    .trim();
  const number = Number(text);
  if (!text || !Number.isFinite(number)) return NO_VALUE;
  return FORMATS[key]?.(number) ?? String(Number(number.toFixed(4)));
}

const type = (name: string) => `assetsFundType${name}`;
export const FUND_TYPE_LABELS: Partial<Record<string, string>> = {
  1: type('Stock'),
  11: type('Stock'),
  2: type('Bond'),
  12: type('Bond'),
  3: type('Mixed'),
  13: type('Mixed'),
  4: type('Money'),
  14: type('Money'),
  5: type('Index'),
  15: type('Index'),
  6: type('Etf'),
  7: type('Lof'),
  8: type('QDII'),
  16: type('QDII'),
  17: type('FOF'),
};

export const FUND_RISK_LABELS: Partial<Record<string, string>> = {
  1: 'assetsFundRiskLow',
  2: 'assetsFundRiskMidLow',
  3: 'assetsFundRiskMid',
  4: 'assetsFundRiskMidHigh',
  5: 'assetsFundRiskHigh',
};
