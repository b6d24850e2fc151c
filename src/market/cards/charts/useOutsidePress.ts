import { type RefObject, useEffect, useEffectEvent } from 'react';

/** Tells of a press anywhere on the page but in this place. */
export function useOutsidePress(place: RefObject<Element | null>, onDismiss: () => void): void {
  const dismiss = useEffectEvent(onDismiss);
  useEffect(() => {
    const handlePress = ({ target }: PointerEvent) => {
      if (!(target instanceof Node && place.current?.contains(target))) dismiss();
    };
    // Also of one that its own place keeps to itself.
    document.addEventListener('pointerdown', handlePress, true);
    return () => document.removeEventListener('pointerdown', handlePress, true);
  }, [place]);
}
