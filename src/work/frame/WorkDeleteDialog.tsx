/*
 * Asks for confirmation and then runs the removal that the caller passes in. The dialog stays open
 * while the removal runs and shows a failure in place, so the user can press the button again;
 * success closes it and then informs the caller.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { Button } from '~/ui/controls/Button';
import { useBusyAction } from '~/ui/useBusyAction';
import { errorText } from './errorText';
import { WorkProjectDialog } from './WorkProjectDialog';

interface WorkDeleteDialogProps {
  title: string;
  question: string;
  remove: () => Promise<unknown>;
  failed: string;
  onRemoved: () => void;
  onClose: () => void;
}

/** Asks before something goes for good, and stays until it has gone. */
export function WorkDeleteDialog({
  title,
  question,
  remove,
  failed,
  onRemoved,
  onClose,
}: WorkDeleteDialogProps) {
  const { t } = useTranslation();
  const [error, setError] = useState('');
  const { busyId, run } = useBusyAction(onClose);
  const isBusy = busyId !== null;
  // The old error goes first, so that a second attempt doesn't run beneath the message of the last
  // one.
  const confirm = () => {
    setError('');
    void run('delete', remove, {
      // Closes before onRemoved, so the caller's follow-up runs after the dialog was told to go.
      onSuccess: () => {
        onClose();
        onRemoved();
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
        <Button kind="dangerous" isBusy={isBusy} onClick={confirm}>
          {isBusy ? t('work.deleting') : t('work.delete')}
        </Button>
      }
    >
      <p>{question}</p>
    </WorkProjectDialog>
  );
}
