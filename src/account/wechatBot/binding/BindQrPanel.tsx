/*
 * Draws the code for the link and, around it, what fits the step. A scanned code is covered by a
 * spinner and has no button; an expired one offers a new code; at other steps the picture can be
 * saved. The saving itself belongs to the parent's hook and comes in as saving.
 */
import { useTranslation } from 'react-i18next';
import { Button } from '~/ui/controls/Button';
import { QrCode } from '~/ui/pictures/QrCode';
import { Spinner } from '~/ui/Spinner';
import './BindQrPanel.css';
import type { BindCodeSave } from './useBindCodeSave';

interface BindQrPanelProps {
  step: string;
  link: string;
  /**
   * isSaving makes the button busy, whereas isSaved changes only its label, so the code can be
   * saved again.
   */
  saving: BindCodeSave;
  /**
   * Offered for an expired code only. The dialog answers with "regenerated", which clears the code
   * but keeps the session.
   */
  onRegenerate: () => void;
}

/** The code that the reader scans in WeChat, until he has agreed there. */
export function BindQrPanel({ step, link, saving, onRegenerate }: BindQrPanelProps) {
  const { t } = useTranslation();
  const isScanned = step === 'scanned';
  const isExpired = step === 'expired';
  return (
    <div className="wx-bind-qr">
      <h3>{t('wx-bot.dialog.scanConfirm')}</h3>
      <p>{t(isScanned ? 'wx-bot.dialog.scannedDesc' : 'wx-bot.dialog.scanConfirmDesc')}</p>
      <div className={`wx-bind-qr__code ${isScanned || isExpired ? 'is-spent' : ''}`}>
        <QrCode text={link} label={t('wx-bot.dialog.scanConfirm')} />
        {isScanned && (
          <div className="wx-bind-qr__scanned" role="status">
            <Spinner />
            {t('wx-bot.dialog.scanned')}
          </div>
        )}
      </div>
      {!isScanned && <p className="wx-bind-qr__hint">{t('wx-bot.dialog.qrhint')}</p>}
      {isExpired && (
        <Button kind="filled" onClick={onRegenerate}>
          {t('wx-bot.dialog.regenerate')}
        </Button>
      )}
      {!isScanned && !isExpired && (
        <Button kind="filled" isBusy={saving.isSaving} onClick={saving.save}>
          {t(saving.isSaved ? 'wx-bot.dialog.savedQr' : 'wx-bot.dialog.saveQr')}
        </Button>
      )}
    </div>
  );
}
