import { useState } from 'react';
import { useReturn } from './useReturn';

/** `--orvex-size-body` */
const USUAL_PX = 15;

let known: number | undefined;

function measure(): number {
  const probe = document.createElement('div');
  probe.style.cssText = 'position:absolute;visibility:hidden;font-size:var(--orvex-size-body);line-height:1';
  probe.textContent = '0';
  document.body.append(probe);
  const height = probe.offsetHeight;
  probe.remove();
  known = Math.max(1, height / USUAL_PX);
  return known;
}

/** How much larger than usual the phone draws texts: boxes whose size is counted in pixels have to follow. */
export function useTextScale(): number {
  const [scale, setScale] = useState(() => known ?? measure());
  useReturn(() => setScale(measure()));
  return scale;
}

/** Whether words need so much more room than usual that things have to stand below each other. */
export const useHasLargeText = (): boolean => useTextScale() > 1.2;
