import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { Button } from '~/ui/controls/Button';
import { useKeyboardInset } from '~/ui/useKeyboardInset';
import { BottomSheet } from './BottomSheet';
import './FormSheet.css';
import { SheetHeading } from './SheetHeading';

interface FormSheetProps {
  title: string;
  visible: boolean;
  onClose: () => void;
  afterClose?: () => void;
  /** What was entered is being saved: the sheet stays. */
  isSaving: boolean;
  /** The button at its foot. */
  save: { label: string; busyLabel: string; isDisabled?: boolean; onClick: () => void };
  children: ReactNode;
}

/** A sheet to fill in, with its button always in reach, also above the keyboard. */
export function FormSheet({ title, visible, onClose, afterClose, isSaving, save, children }: FormSheetProps) {
  const { t } = useTranslation();
  const { bottom, maxHeight } = useKeyboardInset(visible, !!window.__orvexComposerStandalone);
  return (
    <BottomSheet
      title={title}
      visible={visible}
      onClose={onClose}
      afterClose={afterClose}
      isLocked={isSaving}
    >
      <div
        className="orvex-form-sheet"
        style={{ maxHeight: maxHeight && `min(85vh, ${maxHeight})`, marginBottom: bottom }}
      >
        <SheetHeading title={title} closeLabel={t('cancel')} onClose={onClose} isLocked={isSaving} />
        <div className="orvex-form-sheet__fields">{children}</div>
        <footer className="orvex-form-sheet__foot">
          <Button
            kind="filled"
            className="orvex-form-sheet__save"
            disabled={isSaving || save.isDisabled}
            onClick={save.onClick}
          >
            {isSaving ? save.busyLabel : save.label}
          </Button>
        </footer>
      </div>
    </BottomSheet>
  );
}
