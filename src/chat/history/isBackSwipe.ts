/** How much longer the way sideways must be than the one up or down. */
const FLATNESS = 1.5;
const PART_OF_WIDTH = 0.08;
const FLICK_PX = 12;
const FLICK_PX_PER_MS = 0.12;

/** Whether a finger has gone far enough to either side, or at least quickly. */
export function isBackSwipe(dx: number, dy: number, durationMs: number, width = window.innerWidth): boolean {
  const way = Math.abs(dx);
  const speed = way / Math.max(1, durationMs);
  return (
    way > FLATNESS * Math.abs(dy) &&
    (way >= PART_OF_WIDTH * width || (way >= FLICK_PX && speed > FLICK_PX_PER_MS))
  );
}
