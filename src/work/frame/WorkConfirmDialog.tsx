import { type ReactNode, useId, useState } from 'react';
import { translate } from '~/i18n/translate';
import { Button } from '~/ui/controls/Button';
import { tellBeside } from '~/ui/tellBeside';
import { useBusyAction } from '~/ui/useBusyAction';
import { errorText } from './errorText';
import { WorkProjectDialog } from './WorkProjectDialog';

interface WorkConfirmDialogProps {
  title: string;
  question?: string;
  /** A field, instead of a question. Its Enter confirms. */
  children?: ReactNode;
  /** What the button says; to delete is what most of them ask. */
  confirmText?: string;
  busyText?: string;
  kind?: 'dangerous' | 'filled';
  /** Nothing to confirm yet. */
  disabled?: boolean;
  /** What is wrong with what was entered. */
  check?: () => string | null;
  action: () => Promise<unknown>;
  failed?: string;
  onDone: () => void;
  onClose: () => void;
}

/** Asks before something changes for good, and stays until it has worked. */
export function WorkConfirmDialog({
  title,
  question,
  children,
  confirmText = translate('work.delete'),
  busyText = translate('work.deleting'),
  kind = 'dangerous',
  disabled,
  check,
  action,
  failed = translate('work.operationFailed'),
  onDone,
  onClose,
}: WorkConfirmDialogProps) {
  const form = useId();
  const [error, setError] = useState('');
  const { busyId, run } = useBusyAction(onClose);
  const isBusy = busyId !== null;
  const confirm = () => {
    const fault = check?.() ?? '';
    setError(fault);
    if (fault) return;
    void run('confirm', action, {
      onSuccess: () => {
        onClose();
        onDone();
      },
      onError: tellBeside(setError, (failure) => errorText(failure, failed)),
    });
  };
  return (
    <WorkProjectDialog
      title={title}
      error={error}
      busy={isBusy}
      onClose={onClose}
      actions={
        <Button type="submit" form={form} kind={kind} isBusy={isBusy} disabled={disabled}>
          {isBusy ? busyText : confirmText}
        </Button>
      }
    >
      <form
        id={form}
        onSubmit={(event) => {
          event.preventDefault();
          confirm();
        }}
      >
        {question && <p>{question}</p>}
        {children}
      </form>
    </WorkProjectDialog>
  );
}
