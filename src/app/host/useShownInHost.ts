import { useEffect } from 'react';

type Shown = 'chatShareVisible' | 'shareImageFullscreen';

function tell(action: Shown, visible: boolean): void {
  try {
    window.webkit?.messageHandlers?.orvexRemake?.postMessage?.({ action, visible });
  } catch {
    // The host goes on showing its own bars, and nothing is lost.
  }
}

/** The host moves its own bars out of the way as long as this part is on the screen. */
export function useShownInHost(action: Shown): void {
  useEffect(() => {
    tell(action, true);
    return () => tell(action, false);
  }, [action]);
}
