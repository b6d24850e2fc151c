// @vitest-environment jsdom
import { act, type MouseEvent, useState } from 'react';
import { expect, it, vi } from 'vitest';
import { drawn } from '../drawn';
import { Button } from './Button';

it('keeps its focus while it can’t be pressed, and then neither acts nor sends its form', async () => {
  const tell = vi.fn();
  function Row() {
    const [isSaving, setSaving] = useState(false);
    const save = (event: MouseEvent) => {
      event.preventDefault();
      tell();
      setSaving(true);
    };
    return (
      <form onSubmit={tell} onClick={tell}>
        <Button type="submit" disabled={isSaving} onClick={save}>
          save
        </Button>
      </form>
    );
  }
  const button = (await drawn(<Row />)).querySelector('button')!;
  button.focus();
  await act(async () => button.click());
  tell.mockClear();
  await act(async () => button.click());
  expect(tell).not.toHaveBeenCalled();
  expect(document.activeElement).toBe(button);
  expect(button.getAttribute('aria-disabled')).toBe('true');
});
