import { useTranslation } from 'react-i18next';
import { KeptPanes } from '~/market/data/panes/KeptPanes';
import { Tabs } from '~/ui/controls/Tabs';
import { MarketPane } from './MarketPane';
import './MarketTab.css';
import { useRememberedTab } from './useRememberedTab';

const SUB_TABS = [
  { id: 'a', labelKey: 'assetsMarketIndexCategoryA' },
  { id: 'etf', labelKey: 'stockHomeMarketEtfTab' },
  { id: 'hk', labelKey: 'assetsMarketIndexCategoryHk' },
  { id: 'us', labelKey: 'assetsMarketIndexCategoryUs' },
  { id: 'global', labelKey: 'assetsMarketIndexCategoryGlobal' },
  { id: 'fund', labelKey: 'assetsMarketIndexCategoryFund' },
] as const;
const SUB_TAB_IDS = SUB_TABS.map(({ id }) => id);

/** Every market, each behind a tab of its own. */
export function MarketTab({ active }: { active: boolean }) {
  const { t } = useTranslation();
  const [subTab, setSubTab] = useRememberedTab('stockHome:marketSubTab', SUB_TAB_IDS);
  return (
    <div className="market-tab">
      <Tabs
        label={t('stockHomeTabMarket')}
        tabs={SUB_TABS.map(({ id, labelKey }) => ({ id, label: t(labelKey) }))}
        chosen={subTab}
        onChoose={setSubTab}
        className="market-tab__tabs"
      />
      <KeptPanes panes={SUB_TABS} open={subTab} first="a" className="market-tab__pane">
        {({ id }) => <MarketPane id={id} active={active && id === subTab} />}
      </KeptPanes>
    </div>
  );
}
