/*
 * Edits a draft of the chosen index codes. The tabs pick a category, and its rows and the button
 * above them change the draft through the toggle helpers. Only saving sends the draft out, as a
 * 'save' action; cancelling just closes the sheet. The draft starts again from the given selection
 * when the sheet is next shown.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { Button } from '~/ui/controls/Button';
import { ListRow } from '~/ui/controls/ListRow';
import { Tabs } from '~/ui/controls/Tabs';
import { Icon } from '~/ui/icons/Icon';
import { BottomSheet } from '~/ui/sheet/BottomSheet';
import type { SheetBodyProps } from '~/ui/sheet/sheetBodies';
import { SheetHeading } from '~/ui/sheet/SheetHeading';
import { type IndexCatalog, indexCategoryKeys, indexCategoryLabelKeys } from './defaultIndexCatalog';
import './MarketIndexSettingsSheet.css';
import {
  isCategoryFullySelected,
  toggleCategorySelection,
  toggleIndexSelection,
} from './toggleIndexSelection';

export interface IndexSettings {
  selectedCodes: string[];
  categories: IndexCatalog;
  /**
   * Holds for all categories together, not for each tab.
   */
  maxCount: number;
}

/** Chooses the indices of the overview. Nothing changes before it is saved. */
export function MarketIndexSettingsSheet({
  data: { selectedCodes, categories, maxCount },
  visible,
  onClose,
  afterClose,
  onAction,
}: SheetBodyProps<IndexSettings>) {
  const { t } = useTranslation();
  // Not reset with the draft: while the component stays mounted, a sheet that is shown again has
  // the same tab open.
  const [category, setCategory] = useState<(typeof indexCategoryKeys)[number]>(indexCategoryKeys[0]);
  const [codes, setCodes] = useState(selectedCodes);
  // The props as they were when last compared, to notice a change during rendering.
  const [start, setStart] = useState({ visible, selectedCodes });
  // State is set during rendering, so React renders again at once and the old draft is never
  // shown, as it could be with an effect. The snapshot has to be updated too, or the condition
  // would stay true and the render would loop. Codes are compared by identity: a new array while
  // the sheet is visible replaces the draft, even with equal contents. On hiding, the draft is
  // left alone until the next opening.
  if (start.visible !== visible || start.selectedCodes !== selectedCodes) {
    setStart({ visible, selectedCodes });
    if (visible) setCodes(selectedCodes);
  }

  const options = categories[category]?.items ?? [];
  const codesHere = options.map(({ zoltCode }) => zoltCode);
  // Bars only the rows that aren't chosen yet. With a maximum of 3 and 3 codes in the draft, those
  // 3 can still be unchecked, and the others open up again after that.
  const isFull = codes.length >= maxCount;
  const title = t('assetsMarketIndexSettingsTitle');
  // Hands the draft over first and closes afterwards. The host reads the codes from the payload
  // under this very name.
  const save = () => {
    onAction({ name: 'save', payload: { codes } });
    onClose();
  };
  // The category is the key of the options container, so another tab builds it anew, and neither
  // focus nor scroll position is carried over from the former one.
  return (
    <BottomSheet
      title={title}
      visible={visible}
      onClose={onClose}
      afterClose={afterClose}
      panelClassName="index-settings"
    >
      <SheetHeading title={title} onClose={onClose} />
      <p className="index-settings__hint">{t('assetsMarketIndexSettingsDesc', { max: maxCount })}</p>
      <Tabs
        label={title}
        tabs={indexCategoryKeys.map((key) => ({ id: key, label: t(indexCategoryLabelKeys[key]) }))}
        chosen={category}
        onChoose={setCategory}
        className="index-settings__tabs"
      />
      <div className="index-settings__count">
        <span role="status">
          {t('assetsMarketIndexSettingsSelected', { count: codes.length, max: maxCount })}
        </span>
        <Button isSmall onClick={() => setCodes(toggleCategorySelection(codes, codesHere, maxCount))}>
          {isCategoryFullySelected(codes, codesHere)
            ? t('assetsMarketIndexSettingsCancel')
            : t('assetsMarketIndexSettingsSelectAll', { max: maxCount })}
        </Button>
      </div>
      <div className="index-settings__options" key={category}>
        {options.map(({ zoltCode, zoltName }) => {
          const isSelected = codes.includes(zoltCode);
          return (
            <ListRow
              key={zoltCode}
              role="checkbox"
              aria-checked={isSelected}
              disabled={isFull && !isSelected}
              title={zoltName}
              value={
                <span className={`index-settings__box ${isSelected ? 'is-checked' : ''}`}>
                  {isSelected && <Icon name="check" size={16} />}
                </span>
              }
              onClick={() => setCodes(toggleIndexSelection(codes, zoltCode, maxCount))}
            />
          );
        })}
      </div>
      <footer className="index-settings__buttons">
        <Button onClick={onClose}>{t('assetsMarketIndexSettingsCancel')}</Button>
        <Button kind="filled" onClick={save}>
          {t('assetsMarketIndexSettingsSave')}
        </Button>
      </footer>
    </BottomSheet>
  );
}
