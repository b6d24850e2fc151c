/*
 * Shows the chosen indices as a strip of cards, with the main trend below and a sheet to change
 * the choice. The selected codes drive it all: catalogue options, names and live rows are looked
 * up from them. Saving in the sheet hands the new codes back to the selection hook.
 */
import { useCallback, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { trackAssetsEvent } from '~/market/data/api/assetsTracking';
import { useLiveIndexList } from '~/market/data/lists/useLiveIndexList';
import { Icon } from '~/ui/icons/Icon';
import { CoreIndexCard, type CoreIndexItem } from './CoreIndexCard';
import './IndexPanels.css';
import { MainTrendPanel } from './MainTrendPanel';
import { MarketIndexSettingsSheetHost } from './MarketIndexSettingsSheetHost';
import { useCoreIndexSelection } from './useCoreIndexSelection';
import { useIndexCatalogOptions, useSelectedIndexItems } from './useIndexCatalogOptions';
import { useIndexNames } from './useIndexNames';
import { useOpenFromList } from '../panes/useOpenFromList';

/**
 * Fills a card that has no live row yet. With 'satisfies' the fields are checked against
 * CoreIndexItem but stay required, so adding a code and a name makes a complete item; a Partial
 * annotation would leave them optional.
 */
const WITHOUT_QUOTE = {
  price: null,
  priceText: '--',
  changeText: '--',
  changeRateText: '--',
  trend: 'flat',
} satisfies Partial<CoreIndexItem>;

/** The reader's choice of indices, and the main one's day. */
export function IndexPanels() {
  const { t } = useTranslation();
  const openSecurity = useOpenFromList('market-overview');
  const { categories } = useIndexCatalogOptions();
  const { selectedCodes, updateSelection, maxCount } = useCoreIndexSelection();
  const options = useSelectedIndexItems(categories, selectedCodes);
  const names = useIndexNames(selectedCodes);
  const { rows } = useLiveIndexList(selectedCodes);
  const [isChoosing, setIsChoosing] = useState(false);

  // The list handed over is made from the options, so it also holds indices without a quote.
  // MainTrendPanel calls this too, with a fixed code that need not be among the options.
  const openIndex = useCallback(
    (code: string) => {
      trackAssetsEvent('marketOverview.coreIndex.view', { target_detail_info: code });
      const list = options.map(({ zoltCode, zoltName }) => ({ code: zoltCode, name: zoltName }));
      openSecurity(code, list, '市场指数');
    },
    [options, openSecurity],
  );
  const choose = () => {
    trackAssetsEvent('marketOverview.coreIndexSetting.enter');
    setIsChoosing(true);
  };
  // The names are looked up for tracking only; the selection itself is saved as codes. A code
  // found in no category is reported as it stands, so 'HSI.HI' and an unknown 'X' give '恒生指数, X'
  // with the default catalogue.
  const save = (codes: string[]) => {
    const all = Object.values(categories).flatMap(({ items }) => items);
    const nameOf = (code: string) => all.find(({ zoltCode }) => zoltCode === code)?.zoltName ?? code;
    trackAssetsEvent('marketOverview.coreIndexSetting.save', {
      target_detail_info: codes.map(nameOf).join(', '),
    });
    updateSelection(codes);
  };

  return (
    <>
      <div className="index-strip">
        {options.map(({ zoltCode, zoltName }) => {
          // The options set which cards there are and their order; the rows only fill them.
          // Without a row, the name comes from the names hook first and from the catalogue second.
          const row = rows.find((one) => one.zoltCode === zoltCode);
          return (
            <CoreIndexCard
              key={zoltCode}
              item={row ?? { ...WITHOUT_QUOTE, zoltCode, name: names[zoltCode] || zoltName }}
              onOpen={openIndex}
            />
          );
        })}
        <button type="button" className="index-strip__customize" onClick={choose}>
          <Icon name="sliders" />
          {t('assetsMarketIndexCustomize')}
        </button>
      </div>
      <MainTrendPanel rows={rows} onOpen={openIndex} />
      <MarketIndexSettingsSheetHost
        visible={isChoosing}
        onClose={() => setIsChoosing(false)}
        selectedCodes={selectedCodes}
        categories={categories}
        maxCount={maxCount}
        onSave={save}
      />
    </>
  );
}
