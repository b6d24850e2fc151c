/*
 * Draws the assets home page: a row of tabs, the pane of the open one, and a chat bar whose expert
 * changes with the tab. TABS ties these together, as each entry names its label, its pane and its
 * expert. Which tab is open lives in the Redux store, while the count that asks a pane to refresh
 * is local to the page. Tapping a tab changes one or the other, never both.
 */
import { type ComponentType, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useDispatch, useSelector } from 'react-redux';
import type { ScreenProps } from '~/app/base/RouteEntry';
import { useStepBack } from '~/app/host/navigation/useStepBack';
import { useAgentChatMode } from '~/chat/composer/bar/useAgentChatMode';
import {
  assetsActions,
  type ExpertChatSource,
  selectActiveAssetsTab,
  selectIsChatSheetOpen,
} from '~/chat/engine/store/assetsSlice';
import { AssetsChatBar } from '~/chat/embedded/AssetsChatBar';
import { AssetsChatSheet } from '~/chat/embedded/AssetsChatSheet';
import { Tabs } from '~/ui/controls/Tabs';
import { HeaderPage } from '~/ui/header/HeaderPage';
import { lazyComponent } from '~/ui/lazyComponent';
import { KeptPanes } from '../data/panes/KeptPanes';
import { PaneActivityContext } from '../data/panes/usePaneActivity';
import './AssetsHomePage.css';

interface PaneProps {
  active?: boolean;
  /** Grows when the tab that is open is tapped once more. */
  refreshKey?: number;
}

interface HomeTab {
  id: string;
  labelKey: string;
  /**
   * Receives both props from the page, though each pane may ignore them, as they are optional.
   */
  Pane: ComponentType<PaneProps>;
  /**
   * The type shuts out "meeting", so a tab that names it doesn't compile.
   */
  expert: { source: Exclude<ExpertChatSource, 'meeting'>; titleKey: string };
}

/**
 * Without "as const" the source would widen to string and no longer fit HomeTab.
 */
const marketExpert = { source: 'market', titleKey: 'assetsExpertMarket' } as const;

/**
 * The order here is the order on screen, and the first entry is also the one that opens when the
 * store names no known tab. The lazy components are made once, outside any render; made inside the
 * page, they would be new component types each time and their panes would lose their state.
 */
const TABS: readonly HomeTab[] = [
  {
    id: 'hot-topics',
    labelKey: 'assetsTabHotTopics',
    Pane: lazyComponent(() => import('~/market/home/topics/HotTopicsList').then((m) => m.HotTopicsList)),
    expert: marketExpert,
  },
  {
    id: 'market',
    labelKey: 'assetsTabMarketOverview',
    Pane: lazyComponent(() =>
      import('~/market/home/overview/MarketOverviewPane').then((m) => m.MarketOverviewPane),
    ),
    expert: marketExpert,
  },
  {
    id: 'watchlist',
    labelKey: 'assetsTabWatchlist',
    Pane: lazyComponent(() =>
      import('~/market/home/watchlist/AssetsWatchlist').then((m) => m.AssetsWatchlist),
    ),
    expert: { source: 'stocks', titleKey: 'assetsExpertStocks' },
  },
  {
    id: 'holdings',
    labelKey: 'assetsTabHoldings',
    Pane: lazyComponent(() => import('~/market/home/holdings/HoldingsTab').then((m) => m.HoldingsTab)),
    expert: { source: 'holdings', titleKey: 'assetsExpertHoldings' },
  },
];

/** What moves in the market and in the reader's own lists, with an expert to ask about it. */
export function AssetsHomePage({ pageActive = true }: ScreenProps) {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const leave = useStepBack();
  const wanted = useSelector(selectActiveAssetsTab);
  const isChatOpen = useSelector(selectIsChatSheetOpen);
  // An unknown or missing id falls back to hot topics, so open is always a real entry.
  const open = TABS.find(({ id }) => id === wanted) ?? TABS[0];
  // One count serves all panes, so a pane can also see it grow through a tap on another tab;
  // active tells a pane whether it is the one in front.
  const [refreshKey, setRefreshKey] = useState(0);
  useAgentChatMode();

  // With "market" open, tapping it again raises the count from 0 to 1. Tapping "watchlist" instead
  // changes the store and leaves the count alone.
  const choose = (id: string) => {
    if (id === open.id) setRefreshKey((count) => count + 1);
    else dispatch(assetsActions.setActiveAssetsTab(id));
  };
  // A pane is active only while the page is too, so a page in the background has no active pane
  // even though its tab stays chosen.
  return (
    <HeaderPage title={t('assetsPageTitle')} onBack={leave} enabled={pageActive} className="assets-home">
      <Tabs
        label={t('assetsPageTitle')}
        tabs={TABS.map(({ id, labelKey }) => ({ id, label: t(labelKey) }))}
        chosen={open.id}
        onChoose={choose}
        className="assets-home__tabs"
        tabClassName="orvex-assets__main-tab"
      />
      <PaneActivityContext value={pageActive}>
        <KeptPanes panes={TABS} open={open.id} className="assets-home__pane">
          {({ id, Pane }) => <Pane active={pageActive && id === open.id} refreshKey={refreshKey} />}
        </KeptPanes>
      </PaneActivityContext>
      <div className={`assets-home__chat-bar ${isChatOpen ? 'is-behind-chat' : ''}`}>
        <AssetsChatBar
          source={open.expert.source}
          expertTitle={t(open.expert.titleKey)}
          isActive={pageActive}
          inFlow
        />
      </div>
      <AssetsChatSheet isActive={pageActive} />
    </HeaderPage>
  );
}
