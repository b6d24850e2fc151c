/**
 * Up or down a finger scrolls the list, sideways it reads the chart. The chart itself only knows mice: if it listened to
 * touches, the list would wait for it before it scrolls. Returns its undo.
 */
export function readByFinger(place: HTMLElement): () => void {
  let start: Touch | undefined;
  let isReading: boolean | undefined;
  const begin = ({ touches }: TouchEvent) => {
    [start] = touches;
    isReading = undefined;
  };
  const move = ({ touches: [{ clientX, clientY }], target }: TouchEvent) => {
    if (!start) return;
    isReading ??= Math.abs(clientX - start.clientX) > Math.abs(clientY - start.clientY);
    if (isReading) target?.dispatchEvent(new MouseEvent('mousemove', { clientX, clientY, bubbles: true }));
  };
  /** What was read stays until the next touch elsewhere. */
  const leave = ({ target }: PointerEvent) => {
    if (isReading && !(target instanceof Node && place.contains(target))) {
      isReading = undefined;
      place
        .querySelector('canvas')
        ?.dispatchEvent(new MouseEvent('mouseout', { bubbles: true, relatedTarget: document.body }));
    }
  };
  document.addEventListener('pointerdown', leave, true);
  place.addEventListener('touchstart', begin, { passive: true });
  place.addEventListener('touchmove', move, { passive: true });
  return () => {
    place.removeEventListener('touchstart', begin);
    place.removeEventListener('touchmove', move);
    document.removeEventListener('pointerdown', leave, true);
  };
}
