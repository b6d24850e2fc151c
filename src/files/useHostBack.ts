import { useEffect, useEffectEvent } from 'react';

declare global {
  interface Window {
    /** Called by the host for its back gesture, as long as the page has something of its own to close. */
    __orvexFilesPreviewBack?: () => boolean;
  }
}

function tellHost(hasInternalBack: boolean): void {
  try {
    window.webkit?.messageHandlers?.orvexPageBackState?.postMessage?.({ hasInternalBack });
  } catch {
    // The page goes on without.
  }
}

/** Lets the host's back gesture close what lies over the page, instead of the page. */
export function useHostBack(hasLayer: boolean, closeLayer: () => void): void {
  const close = useEffectEvent(closeLayer);
  useEffect(() => {
    tellHost(hasLayer);
    if (!hasLayer) return undefined;
    const handle = () => {
      close();
      return true;
    };
    window.__orvexFilesPreviewBack = handle;
    return () => {
      if (window.__orvexFilesPreviewBack === handle) delete window.__orvexFilesPreviewBack;
      tellHost(false);
    };
  }, [hasLayer]);
}
