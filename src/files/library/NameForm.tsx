import { type ReactNode, type SyntheticEvent, useEffect, useRef, useState } from 'react';
import { Button } from '~/ui/controls/Button';
import { TextField } from '~/ui/controls/TextField';
import './NameForm.css';

interface NameFormProps {
  label: string;
  name?: string;
  submitText: string;
  error?: string;
  isBusy?: boolean;
  onSubmit: (name: string) => void;
  children?: ReactNode;
}

/** Asks for the name of a file or folder. */
export function NameForm({
  label,
  name: given = '',
  submitText,
  error,
  isBusy,
  onSubmit,
  children,
}: NameFormProps) {
  const [name, setName] = useState(given);
  const form = useRef<HTMLFormElement>(null);
  useEffect(() => {
    // Once the sheet stands: a keyboard that comes up on its way would push it off.
    const timer = setTimeout(() => form.current?.querySelector('input')?.focus(), 300);
    return () => clearTimeout(timer);
  }, []);
  const submit = (event: SyntheticEvent) => {
    event.preventDefault();
    if (!isBusy && name.trim()) onSubmit(name);
  };
  return (
    <form ref={form} className="entry-name-form" onSubmit={submit}>
      <TextField
        aria-label={label}
        placeholder={label}
        value={name}
        disabled={isBusy}
        onChange={(event) => setName(event.target.value)}
      />
      {error && <p role="alert">{error}</p>}
      <div className="entry-name-form__buttons">
        {children}
        <Button type="submit" kind="filled" isBusy={isBusy} disabled={!name.trim()}>
          {submitText}
        </Button>
      </div>
    </form>
  );
}
