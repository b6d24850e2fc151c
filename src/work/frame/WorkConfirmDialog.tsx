import { useState } from 'react';
import { translate } from '~/i18n/translate';
import { Button } from '~/ui/controls/Button';
import { useBusyAction } from '~/ui/useBusyAction';
import { errorText } from './errorText';
import { WorkProjectDialog } from './WorkProjectDialog';

interface WorkConfirmDialogProps {
  title: string;
  question: string;
  /** What the button says; to delete is what most of them ask. */
  confirmText?: string;
  busyText?: string;
  kind?: 'dangerous' | 'filled';
  action: () => Promise<unknown>;
  failed?: string;
  onDone: () => void;
  onClose: () => void;
}

/** Asks before something that can't be taken back, and stays until it has worked. */
export function WorkConfirmDialog({
  title,
  question,
  confirmText = translate('work.delete'),
  busyText = translate('work.deleting'),
  kind = 'dangerous',
  action,
  failed = translate('work.operationFailed'),
  onDone,
  onClose,
}: WorkConfirmDialogProps) {
  const [error, setError] = useState('');
  const { busyId, run } = useBusyAction(onClose);
  const isBusy = busyId !== null;
  const confirm = () => {
    setError('');
    void run('confirm', action, {
      onSuccess: () => {
        onClose();
        onDone();
      },
      onError: (failure) => setError(errorText(failure, failed)),
    });
  };
  return (
    <WorkProjectDialog
      title={title}
      error={error}
      busy={isBusy}
      onClose={onClose}
      actions={
        <Button kind={kind} isBusy={isBusy} onClick={confirm}>
          {isBusy ? busyText : confirmText}
        </Button>
      }
    >
      <p>{question}</p>
    </WorkProjectDialog>
  );
}
