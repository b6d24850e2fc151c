import { useEffect, useRef } from 'react';
import type { RefreshOptions } from './createResource';

/** Loads again, behind what is shown, when the value is another one. */
export function useRefreshOnChange(
  refresh: (options: RefreshOptions) => unknown,
  value: unknown,
  enabled = true,
): void {
  const last = useRef(value);
  useEffect(() => {
    if (last.current === value) return;
    last.current = value;
    if (enabled) refresh({ preserveData: true });
  }, [refresh, value, enabled]);
}
