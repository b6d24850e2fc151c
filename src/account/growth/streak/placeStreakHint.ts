/** Left free at the edges of the screen. */
const MARGIN = 8;

interface Measures {
  /** The middle of the node that the hint belongs to. */
  anchor: number;
  /** Of the hint. */
  width: number;
  /** The block that the hint stays in, if there is room. */
  bounds: { left: number; right: number };
  viewportWidth: number;
  trackLeft: number;
}

/** The left edge of a hint, in pixels from that of its track: below its node, and never beyond an edge. */
export function placeStreakHint({ anchor, width, bounds, viewportWidth, trackLeft }: Measures): number {
  const farRight = viewportWidth - MARGIN;
  let start = Math.max(bounds.left, MARGIN);
  let end = Math.min(bounds.right, farRight);
  if (end - start < width) [start, end] = [MARGIN, farRight];
  return Math.round(Math.max(start, Math.min(anchor - width / 2, end - width)) - trackLeft);
}
