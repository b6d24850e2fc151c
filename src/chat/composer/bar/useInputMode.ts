import { useCallback, useEffect, useState } from 'react';
import { initialMode, type InputMode, rememberMode, settledMode } from './inputMode';

export type SwitchMode = (mode: InputMode, options?: { isChosen?: boolean }) => void;

/** Voice or text. Another bar of the page may have changed it meanwhile: `occasion` tells when to look. */
export function useInputMode(occasion: unknown): [InputMode, SwitchMode] {
  const [mode, setMode] = useState(initialMode);
  const switchMode = useCallback<SwitchMode>((next, { isChosen = false } = {}) => {
    rememberMode(next, isChosen);
    setMode(next);
  }, []);
  useEffect(() => {
    const settled = settledMode(mode);
    if (settled !== mode) switchMode(settled);
  }, [mode, occasion, switchMode]);
  return [mode, switchMode];
}
