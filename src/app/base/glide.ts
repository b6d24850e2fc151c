/** How to scroll to a place that may be far: whoever gets sick of motion is there at once. */
export const glide = (): ScrollBehavior =>
  window.matchMedia?.('(prefers-reduced-motion: reduce)').matches ? 'instant' : 'smooth';
