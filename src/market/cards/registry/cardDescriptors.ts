/*
 * Decides which cards a security's page shows, and in which order. The table describes each card
 * by market, place and, for funds and commodities, mostly by template too; small helpers fill in
 * what a group has in common. `selectCardDescriptors` classifies the security and filters the
 * table, and `StockCardList` draws what is left.
 */
import {
  classifySecurityTemplate,
  type SecurityMarket,
  securityMarketOf,
  SecurityTemplateType,
} from '~/market/data/calendar/securityKind';

/**
 * Short names for the templates, which the lists below use.
 */
const {
  fund,
  fundOtc,
  fundTrade,
  fundHkTrade,
  fundAbroadTrade,
  fundMoney,
  commodity,
  commodityDomesticFuture,
  commodityOverseaFuture,
  commodityFutureIndex,
} = SecurityTemplateType;

/** Where on a page a group of cards stands. */
type CardPlacement =
  'afterCompanyIntroduction' | 'beforeShareholder' | 'afterCapitalChip' | 'afterShareholder';

/**
 * Links a descriptor to its component. The types don't demand that a key has both, so a forgotten
 * one shows only as a card that is absent.
 */
export type CardKey =
  | 'mainComposition'
  | 'keyIndicators'
  | 'peerComparison'
  | 'topTenBrokers'
  | 'optionGuide'
  | 'warrantCompass'
  | 'researchFocus'
  | 'dividendPayout'
  | 'fundHoldingStatistics'
  | 'indexBaseInfo'
  | 'indexEarningsForecast'
  | 'indexRewards'
  | 'indexHistoryPEPB'
  | 'fundPerformance'
  | 'fundFeaturedData'
  | 'fundBacktest'
  | 'fundHoldings'
  | 'fundProfile'
  | 'fundManager'
  | 'fundCompany'
  | 'fundAnnouncement'
  | 'fundTradingRules'
  | 'etfHolderStructure'
  | 'etfBasicInfo'
  | 'etfMustReadAnnouncement'
  | 'etfShareChanges'
  | 'etfTodaySubscriptionRedemption'
  | 'etfComponentPriceChange'
  | 'etfSameUnderlying'
  | 'etfTopTenHolders'
  | 'commoditySeatLongShort'
  | 'commodityTop20Holdings'
  | 'commodityRelatedAssets'
  | 'commoditySameProductContracts';

/**
 * A card has to pass every condition. An optional one that is absent lets all pass, but an empty
 * list lets none pass.
 */
export interface CardDescriptor {
  /**
   * Part of the React key in `StockCardList`, so it may occur only once among the cards of a page.
   */
  key: CardKey;
  titleKey: string;
  /**
   * `readyMarkets` can narrow this: `peerComparison` names three markets and shows in `cn` alone.
   */
  markets: readonly SecurityMarket[];
  placement: CardPlacement;
  /** False keeps the card from every page. */
  ready: boolean;
  /** Where it is shown so far, out of its markets. */
  readyMarkets?: readonly SecurityMarket[];
  /**
   * Narrows within a market. `fundManager` has none, so it suits every template there, ETFs
   * included.
   */
  templateTypes?: readonly SecurityTemplateType[];
}

/** Every kind of fund but the one that trades like a share. */
const FUND_CARD_TEMPLATE_TYPES = [fund, fundOtc, fundHkTrade, fundAbroadTrade, fundMoney];

/**
 * The three that are left out are arguments of `card` in their own right.
 */
type Rest = Partial<Omit<CardDescriptor, 'key' | 'titleKey' | 'markets'>>;

/**
 * `rest` is spread last and wins over the defaults: `topTenBrokers` moves to `afterCapitalChip`,
 * while `indexBaseInfo` brings no `rest` and keeps both. A field given as undefined would also
 * replace its default.
 */
const card = (
  key: CardKey,
  titleKey: string,
  markets: SecurityMarket[],
  rest: Rest = {},
): CardDescriptor => ({
  key,
  titleKey,
  markets,
  placement: 'afterCompanyIntroduction',
  ready: true,
  ...rest,
});
/**
 * Without templates the `&&` yields undefined, `card` falls back to `{}`, and the descriptor gets
 * no `templateTypes` at all.
 */
const ofFunds = (key: CardKey, titleKey: string, templateTypes?: SecurityTemplateType[]) =>
  card(key, titleKey, ['fund'], templateTypes && { templateTypes });
/**
 * ETFs have no market of their own: they are funds with the template `fundTrade`.
 * `FUND_CARD_TEMPLATE_TYPES` lacks that one, so a page with these cards has no `fundPerformance`.
 */
const ofEtfs = (key: CardKey, titleKey: string) => ofFunds(key, titleKey, [fundTrade]);
/**
 * Only `commoditySameProductContracts` brings templates of its own. Domestic futures aren't among
 * them, so it doesn't meet the other three on a page.
 */
const ofCommodities = (
  key: CardKey,
  titleKey: string,
  templateTypes: SecurityTemplateType[] = [commodityDomesticFuture],
) => card(key, titleKey, ['commodity'], { templateTypes });

/**
 * `as const` keeps the literal type; widened to string, it wouldn't fit `CardPlacement`.
 */
const beforeShareholder = { placement: 'beforeShareholder' } as const;
const afterCapitalChip = { placement: 'afterCapitalChip' } as const;

/** All cards of a security's page, in the order in which a page shows them. */
export const cardDescriptors: readonly CardDescriptor[] = [
  card('mainComposition', 'assetsStockMainComposition', ['cn', 'hk', 'us']),
  card('keyIndicators', 'assetsStockKeyIndicators', ['cn', 'hk', 'us'], beforeShareholder),
  card('peerComparison', 'assetsStockPeerComparison', ['cn', 'hk', 'us'], {
    ...beforeShareholder,
    readyMarkets: ['cn'],
  }),
  card('topTenBrokers', 'assetsStockTopTenBrokersTitle', ['hk'], afterCapitalChip),
  card('optionGuide', 'assetsStockDetailOptionGuideTitle', ['hk'], {
    placement: 'afterShareholder',
    ready: false,
  }),
  card('warrantCompass', 'assetsStockDetailWarrantCompassTitle', ['hk'], afterCapitalChip),
  card('researchFocus', 'assetsStockResearchFocus', ['cn', 'hk', 'us'], {
    ...beforeShareholder,
    readyMarkets: ['cn'],
  }),
  card('dividendPayout', 'assetsStockDividendPayout', ['hk', 'tw'], {
    ...beforeShareholder,
    readyMarkets: ['hk'],
  }),
  card('fundHoldingStatistics', 'assetsStockFundHoldingStatistics', ['hk'], beforeShareholder),
  card('indexBaseInfo', 'assetsStockIndexBaseInfoTitle', ['index']),
  card('indexEarningsForecast', 'assetsStockIndexEarningsForecastTitle', ['index']),
  card('indexRewards', 'assetsStockIndexRewardsTitle', ['index']),
  card('indexHistoryPEPB', 'assetsStockIndexHistoryPEPBTitle', ['index']),
  ofFunds('fundPerformance', 'assetsFundPerformanceTitle', FUND_CARD_TEMPLATE_TYPES),
  ofFunds('fundFeaturedData', 'assetsFundFeaturedTitle', FUND_CARD_TEMPLATE_TYPES),
  ofFunds('fundBacktest', 'assetsFundBacktestTitle', FUND_CARD_TEMPLATE_TYPES),
  ofFunds('fundHoldings', 'assetsFundHoldingsTitle', FUND_CARD_TEMPLATE_TYPES),
  ofFunds('fundProfile', 'assetsFundProfileTitle', FUND_CARD_TEMPLATE_TYPES),
  ofFunds('fundManager', 'assetsFundManagerTitle'),
  ofFunds('fundCompany', 'assetsFundCompanyTitle'),
  ofFunds('fundAnnouncement', 'assetsFundAnnouncementTitle', [fund, fundOtc, fundMoney]),
  ofFunds('fundTradingRules', 'assetsFundTradingRulesTitle', [fund, fundOtc, fundMoney]),
  ofEtfs('etfTodaySubscriptionRedemption', 'assetsEtfTodaySubscriptionRedemptionTitle'),
  ofEtfs('etfComponentPriceChange', 'assetsEtfComponentPriceChangeTitle'),
  ofEtfs('etfSameUnderlying', 'assetsEtfSameUnderlyingTitle'),
  ofEtfs('etfShareChanges', 'assetsEtfShareChangesTitle'),
  ofEtfs('etfTopTenHolders', 'assetsEtfTopTenHoldersTitle'),
  ofEtfs('etfHolderStructure', 'assetsEtfHolderStructureTitle'),
  ofEtfs('etfBasicInfo', 'assetsEtfBasicInfoTitle'),
  ofEtfs('etfMustReadAnnouncement', 'assetsEtfMustReadAnnouncementTitle'),
  ofCommodities('commoditySeatLongShort', 'assetsCommoditySeatLongShortTitle'),
  ofCommodities('commodityTop20Holdings', 'assetsCommodityTop20HoldingsTitle'),
  ofCommodities('commodityRelatedAssets', 'assetsCommodityRelatedAssetsTitle'),
  ofCommodities('commoditySameProductContracts', 'assetsCommoditySameContracts', [
    commodityOverseaFuture,
    commodityFutureIndex,
    commodity,
  ]),
];

/**
 * `catalog` and `zoltCode` tell which security it is; the other fields narrow its cards, and one
 * left out narrows nothing.
 */
export interface CardChoice {
  /** The path of the security's classification; it may be empty. */
  catalog?: string;
  zoltCode?: string;
  placement?: CardPlacement;
  /**
   * Asks for one card but doesn't force it: if market, template or `ready` don't fit, the result
   * is empty.
   */
  cardKey?: CardKey;
  /** Counts only without `cardKey`. */
  cardKeys?: readonly CardKey[];
}

/** The cards that suit a security, in their own order. */
export function selectCardDescriptors({
  catalog,
  zoltCode,
  placement,
  cardKey,
  cardKeys = [],
}: CardChoice = {}): CardDescriptor[] {
  // Market and template are worked out once from the same two values, then compared with each
  // descriptor.
  const market = securityMarketOf(catalog, zoltCode);
  const template = classifySecurityTemplate({ catalog, zoltCode });
  // With `cardKey` `fundProfile` and `cardKeys` `['fundManager']` only `fundProfile` is wanted.
  // With neither the list is empty, which the filter takes as no limit.
  const wanted = cardKey ? [cardKey] : cardKeys;
  // `filter` keeps the table's order, so that of `cardKeys` has no say. For market `hk` and
  // placement `beforeShareholder`, `keyIndicators`, `dividendPayout` and `fundHoldingStatistics`
  // remain; `peerComparison` and `researchFocus` pass `markets` but fail `readyMarkets`.
  return cardDescriptors.filter(
    (descriptor) =>
      descriptor.ready &&
      descriptor.markets.includes(market) &&
      (!placement || descriptor.placement === placement) &&
      (!wanted.length || wanted.includes(descriptor.key)) &&
      (descriptor.templateTypes?.includes(template) ?? true) &&
      (descriptor.readyMarkets?.includes(market) ?? true),
  );
}
