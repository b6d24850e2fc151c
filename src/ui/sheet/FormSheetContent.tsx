import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { Button } from '~/ui/controls/Button';
import { useKeyboardInset } from '~/ui/useKeyboardInset';
import './FormSheetContent.css';
import { SheetHeading } from './SheetHeading';

export interface FormSheetContentProps {
  title: string;
  onClose: () => void;
  /** What was entered is being saved: the sheet stays. */
  isSaving: boolean;
  /** The button at its foot. */
  save: { label: string; busyLabel: string; isDisabled?: boolean; onClick: () => void };
  /** It fits itself in above the keyboard. */
  avoidsKeyboard: boolean;
  children: ReactNode;
}

/** What a sheet holds to fill in, with its button always in reach. */
export function FormSheetContent({
  title,
  onClose,
  isSaving,
  save,
  avoidsKeyboard,
  children,
}: FormSheetContentProps) {
  const { t } = useTranslation();
  const { bottom, maxHeight } = useKeyboardInset(avoidsKeyboard, !!window.__orvexComposerStandalone);
  return (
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
  );
}
