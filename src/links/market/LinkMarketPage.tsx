/*
 * Shows the market page with its three tabs, whose choices live in the address: `tab`, `q`,
 * `category` and `clientTab`. `Market` reads them, asks `useCreatives` for the list that fits and
 * hands it to the market panel; what is chosen goes back into the address, which draws the page
 * again. The activation dialog lies beside the panels, whichever tab shows, and has the list read
 * anew when it is done. Another owner key builds everything from scratch.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useSearchParams } from 'react-router';
import { nativeGoBack } from '~/app/host/navigation/pageNavigation';
import { useOpenPage } from '~/app/host/navigation/useOpenPage';
import { useStepBack } from '~/app/host/navigation/useStepBack';
import { useOwnerKey } from '~/app/net/useOwnerKey';
import { Tabs } from '~/ui/controls/Tabs';
import { HeaderPage } from '~/ui/header/HeaderPage';
import { ClientsPanel } from './ClientsPanel';
import { LinkActivationFlow } from './LinkActivationFlow';
import './LinkMarketPage.css';
import { MarketPanel } from './MarketPanel';
import { MySharesPanel } from './MySharesPanel';
import { useCreatives } from './useCreatives';
import { creativePath } from './useOpenCreative';

const TABS = ['market', 'clients', 'shares'] as const;
type Tab = (typeof TABS)[number];

function Market() {
  const { t } = useTranslation();
  const [query, setQuery] = useSearchParams();
  // A missing or unknown `tab` means the market.
  const tab = TABS.find((one) => one === query.get('tab')) ?? 'market';
  /** They stay as they are while another one shows. */
  const [visited, setVisited] = useState<readonly Tab[]>([tab]);
  // Set while drawing, so a tab chosen for the first time gets its panel at once. The check keeps
  // this from repeating without end.
  if (!visited.includes(tab)) setVisited([...visited, tab]);

  const keyword = query.get('q')?.trim() ?? '';
  const categoryId = query.get('category') ?? '';
  // Opened at `tab=clients`, the page wants no creatives until the market is visited; after that
  // it goes on wanting them behind other tabs.
  const creatives = useCreatives({ keyword, categoryId, isWanted: visited.includes('market') });

  const isShortcut = query.get('orvexMenuShortcut') === '1';
  const stepBack = useStepBack();
  // From the shortcut the native way back comes first, and `stepBack` only follows if that returns
  // false.
  const back = () => {
    if (!isShortcut || !nativeGoBack()) stepBack();
  };
  // Sets one parameter and keeps the others. An empty value removes it, so the defaults, such as
  // the market tab, leave no trace in the address. With `replace` the change adds no entry to the
  // history.
  const change = (name: string, value: string, replace = false) =>
    setQuery(
      (before) => {
        const next = new URLSearchParams(before);
        if (value) next.set(name, value);
        else next.delete(name);
        return next;
      },
      { replace },
    );
  // Unlike `change`, this writes the whole query anew: only the mark of the shortcut, the keyword
  // and the category remain, while `tab`, `clientTab` and `activation` are dropped.
  const chooseCategory = (category: string) =>
    setQuery({
      ...(isShortcut && { orvexMenuShortcut: '1' }),
      ...(keyword && { q: keyword }),
      ...(category && { category }),
    });
  const { openPage } = useOpenPage();
  const openShared = (id: string) => openPage(creativePath(id, { source: 'shares' }), { independent: true });
  // The parameter has to go as well: with `activation=always` left in the address the dialog would
  // stay, whatever the refreshed list tells.
  const startMarket = () => {
    change('activation', '', true);
    creatives.list.refresh();
  };

  const labels = { market: 'linkMarketTab', clients: 'linkClientsTab', shares: 'linkMySharesTab' } as const;
  return (
    <HeaderPage
      title={t('linkMarketTitle')}
      onBack={back}
      nativeMode="full"
      className="link-market"
      bar={
        <Tabs
          label={t('linkMarketTitle')}
          tabs={TABS.map((id) => ({ id, label: t(labels[id]) }))}
          chosen={tab}
          onChoose={(id) => id !== tab && change('tab', id === 'market' ? '' : id)}
          className="link-market__tabs"
        />
      }
    >
      {visited.includes('market') && (
        <MarketPanel
          isShown={tab === 'market'}
          creatives={creatives}
          categoryId={categoryId}
          onChoose={chooseCategory}
          listKey={JSON.stringify([keyword, categoryId])}
        />
      )}
      {visited.includes('clients') && (
        <ClientsPanel
          isShown={tab === 'clients'}
          view={query.get('clientTab') === 'all' ? 'all' : 'recent'}
          onChooseView={(view) => change('clientTab', view === 'all' ? view : '', true)}
        />
      )}
      {visited.includes('shares') && <MySharesPanel active={tab === 'shares'} onOpenCreative={openShared} />}
      <LinkActivationFlow notActivated={creatives.hasLinks === false} onActivated={startMarket} />
    </HeaderPage>
  );
}

/** Where an advisor finds pages for clients, and sees who has read and asked. */
export const LinkMarketPage = () => <Market key={useOwnerKey()} />;
