import { useEffect, useEffectEvent } from 'react';
import { canShareImage } from '~/app/host/hostBridge';

/** Hears from the host that it has put a picture together or saved it. Whoever listened before does so again afterwards. */
export function useSharePictureHook(callback: (result?: unknown) => void, enabled = true): void {
  const report = useEffectEvent(callback);
  useEffect(() => {
    if (!enabled || !canShareImage()) return undefined;
    const earlier = window.orvexsharePicture;
    const listener = (result?: unknown) => report(result);
    window.orvexsharePicture = listener;
    return () => {
      if (window.orvexsharePicture === listener) window.orvexsharePicture = earlier;
    };
  }, [enabled]);
}
