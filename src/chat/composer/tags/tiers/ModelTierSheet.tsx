/*
 * Lists the tiers in a bottom sheet, one button for each, and marks the chosen one. It holds no
 * state: the parent decides whether it is visible and which code is chosen, and hears of a tap
 * through onClose and then onSelect. A tier's place in the list is also its level, so the order of
 * the list decides how many bars are full.
 */
import { useTranslation } from 'react-i18next';
import { pickLanguageText } from '~/app/base/text/pickLanguageText';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { BottomSheet } from '~/ui/sheet/BottomSheet';
import { SheetHeading } from '~/ui/sheet/SheetHeading';
import type { ModelTierPickerProps } from './ModelTierPicker';
import { TierIcon } from './TierIcon';
import { tierName } from './tierName';
import './ModelTierPicker.css';

interface ModelTierSheetProps extends ModelTierPickerProps {
  visible: boolean;
  onClose: () => void;
}

export function ModelTierSheet({ tiers, modelTier, onSelect, visible, onClose }: ModelTierSheetProps) {
  const { t } = useTranslation();
  const language = useAppLanguage();
  return (
    <BottomSheet
      title={t('ModelTierTitle')}
      className="orvex-model-tier-sheet"
      visible={visible}
      onClose={onClose}
    >
      <SheetHeading
        title={t('ModelTierTitle')}
        closeLabel={t('ModelTierClose')}
        onClose={onClose}
        rowClassName="orvex-model-tier-sheet__header"
      />
      {tiers.map((tier, level) => {
        // Compares codes, so a chosen code that the list does not hold leaves every option
        // unmarked.
        const isSelected = tier.tierCode === modelTier;
        // The description may be plain or by language; when nothing comes out of it, the small
        // line is left out.
        const description = pickLanguageText(tier.description, language);
        return (
          <button
            key={tier.tierCode}
            type="button"
            className={`orvex-model-tier-sheet__option${isSelected ? ' is-selected' : ''}`}
            aria-pressed={isSelected}
            onClick={() => {
              // The sheet closes without waiting for the choice to be saved. A tap on the option
              // already chosen is reported, too.
              onClose();
              onSelect(tier.tierCode);
            }}
          >
            <TierIcon className="orvex-model-tier-sheet__icon" level={level} />
            <span className="orvex-model-tier-sheet__text">
              <strong>{tierName(tier, language)}</strong>
              {description && <small>{description}</small>}
            </span>
            {isSelected && <span aria-hidden="true">✓</span>}
          </button>
        );
      })}
    </BottomSheet>
  );
}
