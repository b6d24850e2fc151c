import { useId, useState } from 'react';
import { Trans, useTranslation } from 'react-i18next';
import { Button } from '~/ui/controls/Button';
import { BottomSheet } from '~/ui/sheet/BottomSheet';
import { SheetHeading } from '~/ui/sheet/SheetHeading';
import './CashFlowModeDialog.css';

const OPTIONS = [
  {
    mode: 'transfer',
    titleKey: 'assetsHoldingsFlowModeTransferTitle',
    audienceTextKey: 'assetsHoldingsFlowModeTransferAudience',
    actionTextKey: 'assetsHoldingsFlowModeTransferAction',
  },
  {
    mode: 'trade',
    titleKey: 'assetsHoldingsFlowModeTradeTitle',
    audienceTextKey: 'assetsHoldingsFlowModeTradeAudience',
    actionTextKey: 'assetsHoldingsFlowModeTradeAction',
  },
] as const;

type Choice = (typeof OPTIONS)[number]['mode'];
const RECOMMENDED: Choice = 'transfer';

interface CashFlowModeDialogProps {
  visible: boolean;
  submitting: boolean;
  onClose: () => void;
  onConfirm: (mode: Choice) => void;
}

/** Asks once per portfolio whether its trades move its cash. */
export function CashFlowModeDialog({ visible, submitting, onClose, onConfirm }: CashFlowModeDialogProps) {
  const { t } = useTranslation();
  const [chosen, choose] = useState<Choice>(RECOMMENDED);
  const group = useId();
  const title = t('assetsHoldingsFlowModeTitle');
  return (
    <BottomSheet title={title} visible={visible} onClose={onClose} isLocked={submitting}>
      <SheetHeading title={title} onClose={onClose} isLocked={submitting} />
      <div className="cash-mode">
        <p className="cash-mode__text">{t('assetsHoldingsFlowModeDescription')}</p>
        {OPTIONS.map(({ mode, ...words }) => (
          <label key={mode} className={`cash-mode__option${mode === chosen ? ' is-chosen' : ''}`}>
            <input
              type="radio"
              name={group}
              checked={mode === chosen}
              disabled={submitting}
              onChange={() => choose(mode)}
            />
            <span>
              <strong>{t(words.titleKey)}</strong>
              {mode === RECOMMENDED && (
                <em className="cash-mode__mark">{t('assetsHoldingsFlowModeRecommended')}</em>
              )}
              <span className="cash-mode__line">{t(words.audienceTextKey)}</span>
              <span className="cash-mode__line">
                <Trans i18nKey={words.actionTextKey} components={{ b: <b /> }} />
              </span>
            </span>
          </label>
        ))}
        <div className="cash-mode__buttons">
          <Button disabled={submitting} onClick={onClose}>
            {t('assetsHoldingsFlowModeCancel')}
          </Button>
          <Button kind="filled" disabled={submitting} onClick={() => onConfirm(chosen)}>
            {t(submitting ? 'assetsHoldingsFlowModeSaving' : 'assetsHoldingsFlowModeConfirm')}
          </Button>
        </div>
      </div>
    </BottomSheet>
  );
}
