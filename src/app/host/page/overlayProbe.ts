import { OVERLAY_CANDIDATES, probeOverlayColor } from './probeOverlayColor';
import { tellHost } from '../zlobject';

const OVERLAY_CHANGE_EVENT = 'orvex:overlay-change';

/** Overlays that screens name themselves; the host gets them with each report. */
const namedOverlays = new Map<string, unknown>();

/** Returns a removal that leaves a later value under the same key alone. */
export function registerNativeOverlay(key: string, value: unknown): () => void {
  namedOverlays.set(key, value);
  return () => {
    if (namedOverlays.get(key) === value) namedOverlays.delete(key);
  };
}

export function notifyOverlayChange(): void {
  window.dispatchEvent(new CustomEvent(OVERLAY_CHANGE_EVENT));
}

function describeOverlays(): string {
  const { color = null, bottomSurface = null, coverTabBar = false } = probeOverlayColor() ?? {};
  return JSON.stringify({ color, bottomSurface, coverTabBar, overlays: Object.fromEntries(namedOverlays) });
}

/** JSON text of a report without any overlay: what the host takes for granted at first. */
const NO_OVERLAYS = JSON.stringify({ color: null, bottomSurface: null, coverTabBar: false, overlays: {} });

const isOrHoldsCandidate = (node: Node): boolean =>
  node instanceof Element &&
  (node.matches(OVERLAY_CANDIDATES) || node.querySelector(OVERLAY_CANDIDATES) !== null);

/** Streaming answers change the document many times a second; only what may carry an overlay is worth a look. */
const concernsOverlays = ({ type, target, addedNodes, removedNodes }: MutationRecord): boolean =>
  type === 'attributes'
    ? isOrHoldsCandidate(target)
    : [...addedNodes, ...removedNodes].some(isOrHoldsCandidate);

/** Tells the host how to tint its bars whenever that changes. Looks at the page once a frame at most. */
export function startNativeOverlayProbe(): void {
  let reported = NO_OVERLAYS;
  let isScheduled = false;

  const report = () => {
    isScheduled = false;
    const overlays = describeOverlays();
    if (overlays === reported) return;
    reported = overlays;
    tellHost('setOrvexOverlay', overlays);
  };
  const schedule = () => {
    if (isScheduled) return;
    isScheduled = true;
    requestAnimationFrame(report);
  };

  for (const name of [OVERLAY_CHANGE_EVENT, 'resize', 'transitionend', 'animationend']) {
    window.addEventListener(name, schedule);
  }
  window.visualViewport?.addEventListener('resize', schedule);
  new MutationObserver((records) => {
    // An element that just stopped being a candidate no longer looks like one, so a shown overlay is always followed.
    if (reported !== NO_OVERLAYS || records.some(concernsOverlays)) schedule();
  }).observe(document.documentElement, {
    subtree: true,
    childList: true,
    attributeFilter: ['class', 'style', 'hidden', 'aria-modal', 'data-native-overlay'],
  });
  schedule();
}
