import { trackEvent } from '~/app/host/tracking/trackingAdapter';

type Entry = readonly [feature: string, page: string, target: string, type: string];

/** Where each event of the assets area happens. Searches and details name their page themselves. */
const ASSETS_TRACKING_EVENTS = {
  'watchlist.page-view': ['watchlist', 'myWatchlistPage', 'watchlistPageView', 'page'],
  'watchlist.item.view': ['watchlist', 'myWatchlistPage', 'viewWatchlistItem', 'card'],
  'watchlist.item.remove': ['watchlist', 'myWatchlistPage', 'removeWatchlistItem', 'button'],
  'portfolio.page-view': ['portfolio', 'myPortfolioPage', 'portfolioPageView', 'page'],
  'hotTopics.page-view': ['hotTopics', 'marketHotTopicsPage', 'hotTopicsPageView', 'page'],
  'hotTopics.topic.view': ['hotTopics', 'marketHotTopicsPage', 'viewHotTopic', 'card'],
  'hotTopics.related.view': ['hotTopics', 'marketHotTopicsPage', 'viewTopicRelatedIndexStock', 'card'],
  'hotTopics.topic.add-to-chat': ['hotTopics', 'marketHotTopicsPage', 'addTopicToConversation', 'button'],
  'hotTopics.stock.add-to-watchlist': ['hotTopics', 'marketHotTopicsPage', 'addToWatchlist', 'button'],
  'hotTopics.stock.add-to-chat': ['hotTopics', 'marketHotTopicsPage', 'addStockToConversation', 'button'],
  'hotTopics.stock.view-detail': ['hotTopics', 'marketHotTopicsPage', 'viewTopicRelatedStock', 'button'],
  'search.submit': ['search', '', 'submitSearch', 'textInput'],
  'search.result.view': ['search', '', 'viewSearchResult', 'card'],
  'search.add-to-watchlist': ['search', '', 'addToWatchlist', 'button'],
  'securitiesDetail.page-view': ['securitiesDetail', '', 'detailPageView', 'page'],
  'marketOverview.page-view': ['marketOverview', 'marketOverviewPage', 'marketOverviewPageView', 'page'],
  'marketOverview.coreIndex.view': ['marketOverview', 'marketOverviewPage', 'viewAStockCoreIndex', 'card'],
  'marketOverview.sectorHeatmap.view': ['marketOverview', 'marketOverviewPage', 'viewSectorHeatmap', 'card'],
  'marketOverview.hotSector.view': ['marketOverview', 'marketOverviewPage', 'viewHotSector', 'card'],
  'marketOverview.hotStock.view': ['marketOverview', 'marketOverviewPage', 'viewHotStock', 'card'],
  'marketOverview.coreIndexSetting.enter': [
    'marketOverview',
    'marketOverviewPage',
    'enterCoreIndexSetting',
    'button',
  ],
  'marketOverview.coreIndexSetting.save': [
    'marketOverview',
    'marketOverviewPage',
    'saveCoreIndexSetting',
    'button',
  ],
} as const satisfies Record<string, Entry>;

/** In this order: an iPhone also says "Mac OS X", and some HarmonyOS phones say "Android". */
const SYSTEMS: [mark: RegExp, name: string][] = [
  [/ipad/i, 'ipadOS'],
  [/iphone|ipod/i, 'iOS'],
  [/android/i, 'android'],
  [/harmony/i, 'harmonyOS'],
  [/macintosh|mac os x/i, 'macOS'],
  [/windows/i, 'windows'],
];

export function detectClientOs(): string {
  const agent = globalThis.navigator?.userAgent ?? '';
  return SYSTEMS.find(([mark]) => mark.test(agent))?.[1] ?? 'unknown';
}

export type AssetsEvent = keyof typeof ASSETS_TRACKING_EVENTS;

/** The one way in which the assets screens tell the host what the reader does. */
export function trackAssetsEvent(
  key: AssetsEvent,
  extras: { target_detail_info?: string; page_name?: string } = {},
): void {
  const [feature, page, target, type] = ASSETS_TRACKING_EVENTS[key];
  try {
    trackEvent(`assets.${key}`, {
      function_name: feature,
      ...(page && { page_name: page }),
      target_id: target,
      target_type: type,
      target_event: type === 'page' ? 'status' : 'action',
      ...extras,
      client_os: detectClientOs(),
    });
  } catch {
    // Whoever looks at prices mustn't suffer from it.
  }
}
