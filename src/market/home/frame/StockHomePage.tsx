import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useSelector } from 'react-redux';
import { useSearchParams } from 'react-router';
import type { ScreenProps } from '~/app/base/RouteEntry';
import { nativeGoBack } from '~/app/host/navigation/pageNavigation';
import { useOpenPage } from '~/app/host/navigation/useOpenPage';
import { useStepBack } from '~/app/host/navigation/useStepBack';
import { setPageTitle } from '~/app/host/page/setPageTitle';
import { useKeyboardSafeArea } from '~/app/host/page/useKeyboardSafeArea';
import { useAgentChatMode } from '~/chat/composer/bar/useAgentChatMode';
import { selectIsChatSheetOpen } from '~/chat/engine/store/assetsSlice';
import { AssetsChatBar } from '~/chat/embedded/AssetsChatBar';
import { AssetsChatSheet } from '~/chat/embedded/AssetsChatSheet';
import { KeptPanes } from '~/market/data/panes/KeptPanes';
import { PaneActivityContext } from '~/market/data/panes/usePaneActivity';
import { useUnreadNotice } from '~/tasks/data/useUnreadNotice';
import { IconButton } from '~/ui/controls/IconButton';
import { Tabs } from '~/ui/controls/Tabs';
import { useRouteAppHeader } from '~/ui/header/useRouteAppHeader';
import { lazyComponent } from '~/ui/lazyComponent';
import { WatchlistTab } from '../watchlist/WatchlistTab';
import './StockHomePage.css';
import { useRememberedTab } from './useRememberedTab';

const HotTopicsList = lazyComponent(() => import('../topics/HotTopicsList').then((m) => m.HotTopicsList));
const MarketTab = lazyComponent(() => import('./MarketTab').then((m) => m.MarketTab));
const HoldingsTab = lazyComponent(() => import('../holdings/HoldingsTab').then((m) => m.HoldingsTab));

const TABS = [
  { id: 'watchlist', labelKey: 'stockHomeTabWatchlist' },
  { id: 'hot-topics', labelKey: 'stockHomeTabHotTopics' },
  { id: 'market', labelKey: 'stockHomeTabMarket' },
  { id: 'holdings', labelKey: 'stockHomeTabHoldings' },
] as const;
type TabId = (typeof TABS)[number]['id'];
const TAB_IDS = TABS.map(({ id }) => id);

const marketExpert = { source: 'market', titleKey: 'assetsExpertMarket' } as const;
const EXPERTS = {
  watchlist: { source: 'stocks', titleKey: 'assetsExpertStocks' },
  'hot-topics': marketExpert,
  market: marketExpert,
  holdings: { source: 'holdings', titleKey: 'assetsExpertHoldings' },
} as const;

/** The way into the market: what the reader follows, what people talk about, every market, and the own money. */
export function StockHomePage({ pageActive = true }: ScreenProps) {
  const { t } = useTranslation();
  const stepBack = useStepBack();
  const { openPage } = useOpenPage();
  const [query] = useSearchParams();
  const [tab, setTab] = useRememberedTab('stockHome:activeTab', TAB_IDS);
  const [refreshKey, setRefreshKey] = useState(0);
  const isChatOpen = useSelector(selectIsChatSheetOpen);
  useKeyboardSafeArea();
  useUnreadNotice();
  useAgentChatMode();
  const isShortcut = query.get('orvexMenuShortcut') === '1';
  const leave = () => {
    if (!isShortcut || !nativeGoBack()) stepBack();
  };
  const title = t('stockHomePageTitle');
  useEffect(() => setPageTitle(title), [title]);
  useRouteAppHeader({ title, onBack: leave, enabled: pageActive });

  const choose = (id: TabId) => {
    if (id === 'hot-topics' && id === tab) setRefreshKey((count) => count + 1);
    setTab(id);
  };
  const paneOf = (id: TabId) => {
    const active = pageActive && id === tab;
    switch (id) {
      case 'watchlist':
        return <WatchlistTab active={active} />;
      case 'hot-topics':
        return <HotTopicsList embedded active={active} refreshKey={refreshKey} />;
      case 'market':
        return <MarketTab active={active} />;
      case 'holdings':
        return <HoldingsTab active={active} />;
    }
  };
  const { source, titleKey } = EXPERTS[tab];
  return (
    <div className={`stock-home has-header has-chat-bar ${isChatOpen ? 'has-chat-sheet-open' : ''}`}>
      <h1 className="orvex-unseen">{t('stockHomeHeading')}</h1>
      <header className="stock-home__header">
        {isShortcut && <IconButton icon="back" label={t('assetsSecuritySearchBack')} onClick={leave} />}
        <Tabs
          label={t('stockHomeTabMarket')}
          tabs={TABS.map(({ id, labelKey }) => ({ id, label: t(labelKey) }))}
          chosen={tab}
          onChoose={choose}
          className="stock-home__tabs"
          tabClassName="stock-home-header-tab"
        />
        <IconButton
          icon="search"
          label={t('assetsSecuritySearchTitle')}
          onClick={() => openPage('/assets/search', { independent: true })}
        />
      </header>
      <PaneActivityContext value={pageActive}>
        <KeptPanes panes={TABS} open={tab} className="stock-home__pane">
          {({ id }) => paneOf(id)}
        </KeptPanes>
      </PaneActivityContext>
      <div className="stock-home__chat-bar">
        <AssetsChatBar source={source} expertTitle={t(titleKey)} isActive={pageActive} inFlow />
      </div>
      <AssetsChatSheet isActive={pageActive} />
    </div>
  );
}
