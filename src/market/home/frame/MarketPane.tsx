import type { ComponentType } from 'react';
import { useTranslation } from 'react-i18next';
import { lazyComponent } from '~/ui/lazyComponent';
import { StatusPanel } from '~/ui/StatusPanel';

/** What each market shows, loaded when its tab is first opened. The last ones wait for a tab. */
const PANES: Partial<Record<string, ComponentType<{ active: boolean }>>> = {
  a: lazyComponent(() => import('../overview/MarketOverviewPane').then((m) => m.MarketOverviewPane)),
  etf: lazyComponent(() => import('../panes/etf/EtfMarketPane').then((m) => m.EtfMarketPane)),
  hk: lazyComponent(() => import('../panes/hk/HkMarketPane').then((m) => m.HkMarketPane)),
  us: lazyComponent(() => import('../panes/us/UsMarketPane').then((m) => m.UsMarketPane)),
  fund: lazyComponent(() => import('../panes/fund/FundMarketPane').then((m) => m.FundMarketPane)),
  global: lazyComponent(() => import('../panes/global/GlobalMarketPane').then((m) => m.GlobalMarketPane)),
  gold: lazyComponent(() => import('../panes/metals/MetalsPane').then((m) => m.MetalsPane)),
  commodity: lazyComponent(() => import('../panes/commodity/CommodityPane').then((m) => m.CommodityPane)),
  currency: lazyComponent(() =>
    import('../panes/currency/DigitalCurrencyPane').then((m) => m.DigitalCurrencyPane),
  ),
  forex: lazyComponent(() => import('../panes/forex/ForexPane').then((m) => m.ForexPane)),
  economy: lazyComponent(() => import('../panes/economy/EconomyPane').then((m) => m.EconomyPane)),
  bank: lazyComponent(() => import('../bank/BankFinancialPane').then((m) => m.BankFinancialPane)),
};

interface MarketPaneProps {
  id: string;
  active: boolean;
}

export function MarketPane({ id, active }: MarketPaneProps) {
  const { t } = useTranslation();
  const Pane = PANES[id];
  return Pane ? <Pane active={active} /> : <StatusPanel title={t('assetsPlaceholder')} />;
}
