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

/** How to close what is open, the uppermost last. */
const layers: (() => void)[] = [];

function closeUppermost(): boolean {
  layers[layers.length - 1]?.();
  return true;
}

function follow(): void {
  tellHost(layers.length > 0);
  if (layers.length) window.__orvexFilesPreviewBack = closeUppermost;
  else if (window.__orvexFilesPreviewBack === closeUppermost) delete window.__orvexFilesPreviewBack;
}

/** Lets the host's back gesture close what lies over the page, instead of the page. */
export function useHostBack(hasLayer: boolean, closeLayer: () => void): void {
  const close = useEffectEvent(closeLayer);
  useEffect(() => {
    if (!hasLayer) {
      follow();
      return undefined;
    }
    const layer = () => close();
    layers.push(layer);
    follow();
    return () => {
      layers.splice(layers.indexOf(layer), 1);
      follow();
    };
  }, [hasLayer]);
}
