import { useState } from 'react';
import { translate } from '~/i18n/translate';
import { TextField } from '~/ui/controls/TextField';
import { WorkConfirmDialog } from './WorkConfirmDialog';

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
  label,
  name,
  maxLength,
  check,
  confirmText = translate('work.done'),
  save,
  onSaved,
  ...dialog
}: WorkNameDialogProps) {
  const [text, setText] = useState(name);
  const trimmed = text.trim();
  return (
    <WorkConfirmDialog
      {...dialog}
      kind="filled"
      confirmText={confirmText}
      busyText={translate('work.saving')}
      disabled={!trimmed}
      check={() => check?.(trimmed) ?? null}
      action={() => save(trimmed)}
      onDone={() => onSaved(trimmed)}
    >
      <TextField
        autoFocus
        aria-label={label}
        maxLength={maxLength}
        value={text}
        onChange={({ target }) => setText(target.value)}
      />
    </WorkConfirmDialog>
  );
}
