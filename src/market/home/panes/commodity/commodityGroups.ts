/**
 * Defines the commodity tabs and the sections under each, as plain data. CommodityPane draws a tab
 * per group, loads a list per sector and falls back to the first group. Title keys recur between
 * groups, but each sector stands only once, so it can identify a section.
 */
export const COMMODITY_GROUPS = [
  {
    key: 'global',
    titleKey: 'stockHomeMarketCommodityGlobal',
    sections: [
      { titleKey: 'stockHomeMarketCommodityEnergy', sector: '1000002548000000' },
      { titleKey: 'stockHomeMarketCommodityMetals', sector: '1000002550000000' },
      { titleKey: 'stockHomeMarketCommodityAgriculture', sector: '1000002551000000' },
    ],
  },
  {
    key: 'china',
    titleKey: 'stockHomeMarketCommodityChina',
    sections: [
      { titleKey: 'stockHomeMarketCommodityEnergy', sector: '1000009335000000' },
      { titleKey: 'stockHomeMarketCommodityMetals', sector: '1000009336000000' },
      { titleKey: 'stockHomeMarketCommodityAgriculture', sector: '1000009337000000' },
      { titleKey: 'stockHomeMarketCommodityPreciousMetals', sector: '1000009334000000' },
    ],
  },
  {
    key: 'crude',
    titleKey: 'stockHomeMarketCommodityCrude',
    sections: [
      { titleKey: 'stockHomeMarketCommodityCrudeOil', sector: '1000041013000000' },
      { titleKey: 'stockHomeMarketCommodityRelatedStocks', sector: '1000041218000000' },
    ],
  },
] as const;

/**
 * Derived from the data, so a new group extends the type by itself; without "as const" it would
 * widen to string.
 */
export type CommodityGroup = (typeof COMMODITY_GROUPS)[number]['key'];
