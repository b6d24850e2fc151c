import { useEffect, useEffectEvent } from 'react';
import { showMask } from '~/app/host/hostBridge';
import { hasHostMember } from '~/app/host/zlobject';

/**
 * While a sheet of the page is open the phone covers its own controls. A tap there asks the sheet to close; when it
 * refuses, by false, the mask stays. Tells whether there is such a mask.
 */
export function useNativeMask(onClose: () => boolean, { enabled = true } = {}): boolean {
  const isUsed = enabled && hasHostMember('showMask');
  const close = useEffectEvent(onClose);
  useEffect(() => {
    if (!isUsed) return undefined;
    let isActive = true;
    let isDismissed = false;
    let before = window.closeMaskByNative;
    const closeByHost = () => {
      if (!isActive) return true;
      isDismissed = true;
      isDismissed = close();
      return isDismissed;
    };
    window.closeMaskByNative = closeByHost;
    showMask('1');
    // Whatever opens in the same moment may have put its own in place.
    const timer = setTimeout(() => {
      if (window.closeMaskByNative === closeByHost) return;
      before = window.closeMaskByNative;
      window.closeMaskByNative = closeByHost;
    });
    return () => {
      clearTimeout(timer);
      isActive = false;
      if (!isDismissed) showMask('0');
      if (window.closeMaskByNative === closeByHost) window.closeMaskByNative = before;
    };
  }, [isUsed]);
  return isUsed;
}
