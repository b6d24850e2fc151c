/** Red, green and blue from 0 to 255, alpha from 0 to 1. */
export type Rgba = [red: number, green: number, blue: number, alpha: number];

export interface OverlayProbeResult {
  /** Of all translucent layers together. */
  color: Rgba;
  /** Of the sheet or dialog that stands on the bottom edge. */
  bottomSurface: Rgba | null;
  /** The topmost overlay. */
  target: Element;
  coverTabBar: boolean;
}

interface Viewport {
  width: number;
  top: number;
  bottom: number;
}

interface Layer {
  element: Element;
  color: Rgba;
  order: number;
}

export const OVERLAY_CANDIDATES = [
  '[class*="mask"]',
  '[class*="overlay"]',
  '[class*="backdrop"]',
  '[aria-modal="true"]',
  '.sp-history-menu-dismiss',
  '[data-native-overlay="global"]',
].join(',');

/** Marked by the sheet whose mask it is. */
const COVERING_TAB_BAR = '[data-covers-tab-bar] > .adm-mask';

const SURFACES = '.adm-popup-body,[role="dialog"],[data-native-overlay-surface]';

/** Boxes may miss an edge by the rounding of fractional pixels. */
const TOLERANCE_PX = 1;

function readViewport(): Viewport {
  const top = window.visualViewport?.offsetTop ?? 0;
  return {
    width: document.documentElement.clientWidth || window.innerWidth,
    top,
    bottom: top + (window.visualViewport?.height ?? window.innerHeight),
  };
}

/** Computed colours always read "rgb(…)" or "rgba(…)", unless they come from a wider colour space. */
function parseColor(text: string): Rgba | null {
  const channels = /^rgba?\(([^)]+)\)$/
    .exec(text)?.[1]
    .split(/[\s,/]+/)
    .map(Number);
  if (!channels || channels.length < 3 || channels.some(Number.isNaN)) return null;
  const [red, green, blue, alpha = 1] = channels;
  return [red, green, blue, alpha];
}

function covers(box: DOMRect, { width, top, bottom }: Viewport): boolean {
  return (
    box.left <= TOLERANCE_PX &&
    box.top <= top + TOLERANCE_PX &&
    box.right >= width - TOLERANCE_PX &&
    box.bottom >= bottom - TOLERANCE_PX
  );
}

/** What the element adds to the screen, or null when it is no translucent overlay. */
function readLayer(element: Element, viewport: Viewport): Layer | null {
  const box = element.getBoundingClientRect();
  if (box.width <= 0 || box.height <= 0) return null;
  if (element.getAttribute('data-native-overlay') !== 'global' && !covers(box, viewport)) return null;
  const color = parseColor(getComputedStyle(element).backgroundColor);
  if (!color || color[3] <= 0 || color[3] >= 1) return null;

  let alpha = color[3];
  let order = 0;
  for (let node: Element | null = element; node; node = node.parentElement) {
    const style = getComputedStyle(node);
    if (node.hasAttribute('hidden') || style.display === 'none' || style.visibility === 'hidden') return null;
    alpha *= style.opacity === '' ? 1 : Number(style.opacity);
    order = Math.max(order, Number.parseInt(style.zIndex, 10) || 0);
  }
  return alpha > 0 ? { element, color: [color[0], color[1], color[2], alpha], order } : null;
}

/** Source-over: the upper colour covers the lower one as far as its alpha goes. */
function composite(lower: Rgba, upper: Rgba): Rgba {
  const rest = lower[3] * (1 - upper[3]);
  const alpha = upper[3] + rest;
  const mix = (channel: 0 | 1 | 2) => (upper[channel] * upper[3] + lower[channel] * rest) / alpha;
  return [mix(0), mix(1), mix(2), alpha];
}

function readBottomSurface({ width, bottom }: Viewport): Rgba | null {
  const surface = document.elementFromPoint(width / 2, bottom - 1)?.closest(SURFACES);
  if (!surface || surface.getBoundingClientRect().bottom < bottom - TOLERANCE_PX) return null;
  const color = parseColor(getComputedStyle(surface).backgroundColor);
  return color?.[3] === 1 ? color : null;
}

/** How the overlays of this moment tint the page, so that the host can tint its own bars alike. */
export function probeOverlayColor(): OverlayProbeResult | null {
  const viewport = readViewport();
  const layers: Layer[] = [];
  for (const element of document.querySelectorAll(OVERLAY_CANDIDATES)) {
    const layer = readLayer(element, viewport);
    if (layer) layers.push(layer);
  }
  if (layers.length === 0) return null;
  // Sorting is stable: among equals the later element lies on top.
  layers.sort((a, b) => a.order - b.order);
  return {
    color: layers.reduce<Rgba>((below, layer) => composite(below, layer.color), [0, 0, 0, 0]),
    bottomSurface: readBottomSurface(viewport),
    target: layers[layers.length - 1].element,
    coverTabBar: layers.some(({ element }) => element.matches(COVERING_TAB_BAR)),
  };
}
