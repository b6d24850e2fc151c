import { useTranslation } from 'react-i18next';
import { Button } from '../controls/Button';
import './PickerFooter.css';

interface PickerFooterProps {
  onCancel: () => void;
  /** Without it a tap on a choice is enough. */
  onConfirm?: () => void;
  confirmLabel?: string;
  cancelLabel?: string;
  /** Nothing is chosen yet. */
  isIncomplete?: boolean;
  /** What was chosen is being taken. */
  isBusy?: boolean;
}

export function PickerFooter({
  onCancel,
  onConfirm,
  confirmLabel,
  cancelLabel,
  isIncomplete,
  isBusy,
}: PickerFooterProps) {
  const { t } = useTranslation();
  return (
    <footer className="orvex-picker-footer">
      <Button disabled={isBusy} onClick={onCancel}>
        {cancelLabel ?? t('Cancel')}
      </Button>
      {onConfirm && (
        <Button kind="filled" disabled={isIncomplete || isBusy} onClick={onConfirm}>
          {confirmLabel ?? t('ScheduledTaskPickerOk')}
        </Button>
      )}
    </footer>
  );
}
