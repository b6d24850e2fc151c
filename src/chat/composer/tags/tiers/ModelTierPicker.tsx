/*
 * Shows the current tier on a button and opens a sheet to choose another. The sheet's code is
 * fetched apart from this module and is first rendered after the first tap; from then on it stays
 * mounted and is only shown or hidden. The picker keeps no choice of its own: the props pass
 * through to the sheet, which reports a choice by onSelect.
 */
import { Suspense, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { ErrorCatcher } from '~/ui/ErrorCatcher';
import { lazyComponent } from '~/ui/lazyComponent';
import { Icon } from '~/ui/icons/Icon';
import type { ModelTier } from './loadModelTiers';
import './ModelTierPicker.css';
import { TierIcon } from './TierIcon';
import { tierName } from './tierName';

/**
 * The sheet is a named export, so the promise is mapped to the component itself.
 */
const ModelTierSheet = lazyComponent(() =>
  import('./ModelTierSheet').then((module) => module.ModelTierSheet),
);

export interface ModelTierPickerProps {
  tiers: ModelTier[];
  /**
   * Has to be the very object from tiers, since its place is looked up by identity: a copy would
   * give level -1 and an icon without a full bar.
   */
  currentTier?: ModelTier;
  /** The chosen code, which the list may not hold. */
  modelTier?: string;
  onSelect: (tierCode: string) => void;
}

/** Tells how hard the agent is to think, and opens the choice. */
export function ModelTierPicker(props: ModelTierPickerProps) {
  const { tiers, currentTier } = props;
  const { t } = useTranslation();
  const language = useAppLanguage();
  const [isOpen, setIsOpen] = useState(false);
  const [wasOpened, setWasOpened] = useState(false);
  return (
    <>
      <button
        type="button"
        className="orvex-model-tier-trigger"
        data-testid="model-tier-trigger"
        aria-haspopup="dialog"
        onClick={() => {
          // Never set back, so closing the sheet hides it through visible instead of unmounting
          // it.
          setWasOpened(true);
          setIsOpen(true);
        }}
      >
        {currentTier && (
          <TierIcon className="orvex-model-tier-trigger__icon" level={tiers.indexOf(currentTier)} />
        )}
        <span className="orvex-model-tier-trigger__label">
          {currentTier ? tierName(currentTier, language) : t('ModelTierSelect')}
        </span>
        <Icon name="down" className="orvex-model-tier-trigger__arrow" />
      </button>
      {wasOpened && (
        <ErrorCatcher fallback={() => null}>
          <Suspense>
            <ModelTierSheet {...props} visible={isOpen} onClose={() => setIsOpen(false)} />
          </Suspense>
        </ErrorCatcher>
      )}
    </>
  );
}
