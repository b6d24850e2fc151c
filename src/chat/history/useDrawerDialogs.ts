import { useCallback, useEffect, useLayoutEffect, useState } from 'react';
import { postDrawerMessage } from './drawerHost';

declare global {
  interface Window {
    /** The host leaves its web view as wide as the screen, also without a dialog. */
    __orvexDrawerStableViewport?: boolean;
  }
}

const READY_EVENT = 'orvex:drawer-overlay-ready';
const STABLE_EVENT = 'orvex:drawer-stable-viewport';

const nextEvent = (name: string) =>
  new Promise((resolve) => window.addEventListener(name, resolve, { once: true }));

/** In a drawer of the host's, dialogs need the whole screen: the host widens its web view for them. */
export function useDrawerDialogs(standalone: boolean) {
  const [isDialogOpen, setIsDialogOpen] = useState(false);
  const [isStable, setIsStable] = useState(() => !!window.__orvexDrawerStableViewport);
  useEffect(() => {
    const read = () => setIsStable(!!window.__orvexDrawerStableViewport);
    window.addEventListener(STABLE_EVENT, read);
    return () => window.removeEventListener(STABLE_EVENT, read);
  }, []);

  const isWide = standalone && !!window.__orvexDrawerOverlaySupported && (isStable || isDialogOpen);
  useLayoutEffect(() => {
    if (!isWide) return undefined;
    const { classList } = document.documentElement;
    classList.add('orvex-drawer-dialog-open');
    return () => classList.remove('orvex-drawer-dialog-open');
  }, [isWide]);

  const onPersonDialogChange = useCallback(
    async (isOpen: boolean) => {
      setIsDialogOpen(isOpen);
      if (!standalone) return;
      if (!window.__orvexDrawerOverlaySupported) {
        if (!isOpen) postDrawerMessage({ action: 'person-dialog-finished' });
        return;
      }
      const isReady = isOpen && nextEvent(READY_EVENT);
      postDrawerMessage({ action: 'dialog-overlay', value: isOpen });
      await isReady;
    },
    [standalone],
  );
  /** The web view is wider than the drawer that one sees. */
  return { isWide, onPersonDialogChange };
}
