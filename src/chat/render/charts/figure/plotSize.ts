import { useMemo, useSyncExternalStore } from 'react';

export interface PlotSize {
  isMobile: boolean;
  width: number;
  height: number;
  minHeight: number;
}

/** Widest window, in pixels, that counts as a phone's. */
const MAX_MOBILE_WIDTH = 768;

/** Height per width, greatest and least height in pixels. */
const SHAPES = {
  mobile: { inline: [1.05, 440, 340], artifact: [1.18, 560, 420] },
  desktop: { inline: [0.72, 500, 400], artifact: [0.84, 620, 480] },
};

export function computePlotSize(windowWidth: number, isArtifact: boolean): PlotSize {
  const isMobile = windowWidth <= MAX_MOBILE_WIDTH;
  const width = Math.min(Math.max(windowWidth - 32, 280), 800);
  const [ratio, cap, minHeight] = SHAPES[isMobile ? 'mobile' : 'desktop'][isArtifact ? 'artifact' : 'inline'];
  return { isMobile, width, height: Math.min(Math.floor(width * ratio), cap), minHeight };
}

function watchWindow(listener: () => void) {
  window.addEventListener('resize', listener);
  return () => window.removeEventListener('resize', listener);
}

/** The same object until the width changes: phones report a resize for every keyboard, and each new size draws anew. */
export function usePlotSize(isArtifact: boolean): PlotSize {
  const windowWidth = useSyncExternalStore(watchWindow, () => window.innerWidth);
  return useMemo(() => computePlotSize(windowWidth, isArtifact), [windowWidth, isArtifact]);
}
