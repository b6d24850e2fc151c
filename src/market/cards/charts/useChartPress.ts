import { type PointerEvent, useEffect, useRef, useState } from 'react';

/** The one of these places, in per cent of the width, that is nearest to a pointer. */
export function nearestPlace(
  places: readonly number[],
  { currentTarget, clientX }: PointerEvent,
): number | null {
  const { left, width } = currentTarget.getBoundingClientRect();
  if (!width || !places.length) return null;
  const x = ((clientX - left) / width) * 100;
  return places.reduce(
    (best, place, index) => (Math.abs(place - x) < Math.abs(places[best] - x) ? index : best),
    0,
  );
}

/**
 * Reads a chart under a pressing finger, from place to place as it slides. The element needs `touch-action: pan-y`, so
 * that the page still scrolls. What was read can stay a while, since fingers hide it.
 */
export function useChartPress(places: readonly number[], staysMs = 0) {
  const [pressed, setPressed] = useState<number | null>(null);
  const timer = useRef<number>(undefined);
  useEffect(() => () => window.clearTimeout(timer.current), []);
  const select = (event: PointerEvent) => {
    window.clearTimeout(timer.current);
    setPressed(nearestPlace(places, event));
  };
  const release = () => {
    timer.current = window.setTimeout(() => setPressed(null), staysMs);
  };
  return {
    /** The place that is read; null while nobody presses. */
    pressed,
    pressProps: {
      onPointerDown(event: PointerEvent) {
        event.currentTarget.setPointerCapture(event.pointerId);
        select(event);
      },
      onPointerMove(event: PointerEvent) {
        if (event.currentTarget.hasPointerCapture(event.pointerId)) select(event);
      },
      onPointerUp: release,
      onPointerCancel: release,
    },
  };
}
