/** Some readers get sick of what moves, and have told their phone. */
export const wantsStillness = (): boolean =>
  !!window.matchMedia?.('(prefers-reduced-motion: reduce)').matches;

/** How a place scrolls into view. */
export const glide = (): ScrollBehavior => (wantsStillness() ? 'instant' : 'smooth');
