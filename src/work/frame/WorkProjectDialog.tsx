import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { Button } from '~/ui/controls/Button';
import { CenterDialog } from '~/ui/layer/CenterDialog';
import { useWorkBlocked } from '../data/scope/workScope';
import './WorkProjectDialog.css';

interface WorkProjectDialogProps {
  title: string;
  onClose: () => void;
  /** What went wrong with the last try. */
  error?: string;
  /** Something runs: it can't be closed. */
  busy?: boolean;
  /** Of the way out. */
  cancelText?: string;
  /** The buttons stand below each other, the way out last. */
  isColumn?: boolean;
  /** Beside the way out. */
  actions: ReactNode;
  children: ReactNode;
}

/** Stays open until what it asks for has worked. */
export function WorkProjectDialog({
  title,
  onClose,
  error,
  busy = false,
  cancelText,
  isColumn = false,
  actions,
  children,
}: WorkProjectDialogProps) {
  const { t } = useTranslation();
  const close = () => {
    if (!busy) onClose();
  };
  if (useWorkBlocked()) return null;
  return (
    <CenterDialog
      popupClassName="orvex-work-project-dialog-popup"
      className="orvex-work-project-dialog"
      label={title}
      visible
      closesBeside
      isOverSheets
      onClose={close}
    >
      <h2 className="orvex-work-project-dialog-title">{title}</h2>
      <div className="orvex-work-project-dialog-body">{children}</div>
      {error && (
        <p className="orvex-work-project-dialog-error" role="alert">
          {error}
        </p>
      )}
      <footer className={`orvex-work-project-dialog-footer ${isColumn ? 'is-column' : ''}`.trim()}>
        <Button disabled={busy} onClick={close}>
          {cancelText ?? t('work.cancel')}
        </Button>
        {actions}
      </footer>
    </CenterDialog>
  );
}
