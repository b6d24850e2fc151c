import { useState } from 'react';
import { useTranslation } from 'react-i18next';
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
  save,
  failed,
  onSaved,
  onClose,
}: WorkNameDialogProps) {
  const { t } = useTranslation();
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
          {isBusy ? t('work.saving') : t('work.done')}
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
