import type { CardKey } from '~/market/cards/registry/cardDescriptors';
import { securityMarketOf } from '~/market/data/calendar/securityKind';

type OwnSectionKey =
  | 'aiInsight'
  | 'news'
  | 'capitalDistribution'
  | 'moneyFlow'
  | 'capitalChip'
  | 'valuation'
  | 'marginFinancing'
  | 'companyIntroduction'
  | 'bigEvent'
  | 'mustReadBulletin'
  | 'shareholder'
  | 'currentManage'
  | 'institutionView'
  | 'report'
  | 'shortSelling'
  | 'hkStockHolding'
  | 'hkDragonTiger'
  | 'deal'
  | 'sector'
  | 'monthlyReturn'
  | 'mainlandDividend'
  | 'financeStats';

/** A section's own name, or that of the card that it shows. */
export type StockSectionKey = OwnSectionKey | CardKey;

const DEFAULT_STOCK_SECTION_ORDER: readonly StockSectionKey[] = [
  'companyIntroduction',
  'aiInsight',
  'mainComposition',
  'news',
  'hkDragonTiger',
  'bigEvent',
  'report',
  'mustReadBulletin',
  'currentManage',
  'deal',
  'sector',
  'monthlyReturn',
  'marginFinancing',
  'keyIndicators',
  'peerComparison',
  'researchFocus',
  'dividendPayout',
  'fundHoldingStatistics',
  'shareholder',
  'optionGuide',
  'mainlandDividend',
  'financeStats',
  'capitalDistribution',
  'moneyFlow',
  'capitalChip',
  'topTenBrokers',
  'hkStockHolding',
  'shortSelling',
  'valuation',
  'institutionView',
];

/** Have no place of their own in a market's order: they come last. */
const LAST: readonly StockSectionKey[] = [
  'deal',
  'sector',
  'monthlyReturn',
  'mainlandDividend',
  'financeStats',
];

const ordered = [...DEFAULT_STOCK_SECTION_ORDER.filter((key) => !LAST.includes(key)), ...LAST];
const withoutMoneyFlow = ordered.filter((key) => key !== 'moneyFlow');

const orders: Partial<Record<string, readonly StockSectionKey[]>> = {
  cn: ordered,
  hk: withoutMoneyFlow.flatMap((key) => (key === 'capitalChip' ? [key, 'warrantCompass' as const] : key)),
  us: withoutMoneyFlow,
  fund: [],
};

/** What a security's page shows below the price, from top to bottom. */
export const stockSectionOrder = ({
  catalog,
  zoltCode,
}: {
  catalog?: string;
  zoltCode?: string;
}): readonly StockSectionKey[] => orders[securityMarketOf(catalog, zoltCode)] ?? DEFAULT_STOCK_SECTION_ORDER;
