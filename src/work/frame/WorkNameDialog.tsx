import { useState } from 'react';
import { translate } from '~/i18n/translate';
import { Button } from '~/ui/controls/Button';
import { TextField } from '~/ui/controls/TextField';
import { useBusyAction } from '~/ui/useBusyAction';
import { errorText } from './errorText';
import { WorkProjectDialog } from './WorkProjectDialog';

interface WorkNameDialogProps {
  title: string;
  /** What the field holds, for screen readers. */
  label: string;
  name: string;
  maxLength: number;
  /** What is wrong with a name. */
  check?: (name: string) => string | null;
  confirmText?: string;
  save: (name: string) => Promise<unknown>;
  failed?: string;
  onSaved: (name: string) => void;
  onClose: () => void;
}

/** Gives something another name. */
export function WorkNameDialog({
  title,
  label,
  name,
  maxLength,
  check,
  confirmText = translate('work.done'),
  save,
  failed = translate('work.operationFailed'),
  onSaved,
  onClose,
}: WorkNameDialogProps) {
  const [text, setText] = useState(name);
  const [error, setError] = useState('');
  const { busyId, run } = useBusyAction(onClose);
  const isBusy = busyId !== null;
  const trimmed = text.trim();
  const confirm = () => {
    const fault = check?.(trimmed) ?? '';
    setError(fault);
    if (fault || !trimmed) return;
    void run('save', () => save(trimmed), {
      onSuccess: () => {
        onClose();
        onSaved(trimmed);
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
        <Button kind="filled" isBusy={isBusy} disabled={!trimmed} onClick={confirm}>
          {isBusy ? translate('work.saving') : confirmText}
        </Button>
      }
    >
      <TextField
        autoFocus
        aria-label={label}
        maxLength={maxLength}
        value={text}
        onChange={({ target }) => setText(target.value)}
        onKeyDown={({ key, nativeEvent }) => key === 'Enter' && !nativeEvent.isComposing && confirm()}
      />
    </WorkProjectDialog>
  );
}
