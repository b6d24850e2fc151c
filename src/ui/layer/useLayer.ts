import { useLayoutEffect, useRef } from 'react';
import { openLayer } from '~/app/host/navigation/layerEntries';

/** For everything that lies over a page: while it is open, one step back calls `onClose` instead of leaving the page. */
export function useLayer(onClose: () => void, isOpen = true): void {
  const close = useRef(onClose);
  useLayoutEffect(() => {
    close.current = onClose;
  });
  // A page that gives way to a loading one keeps its other effects.
  useLayoutEffect(() => (isOpen ? openLayer(() => close.current()) : undefined), [isOpen]);
}
