const OVERLAY_EVENT = 'orvex:work-composer-overlay';

/** A picker that a typed sign opened, the add sheet, the switch of the primary expert. */
type WorkComposerOverlay = 'command' | 'add' | 'primary';

interface OverlayDetail {
  composer: Element;
  kind: WorkComposerOverlay;
}

/** In a project's composer only one of these is open: each closes itself when another one opens. */
export function notifyWorkComposerOverlay(
  element: Element | null | undefined,
  kind: WorkComposerOverlay,
): void {
  const composer = element?.closest('.orvex-work-unified-composer');
  if (!composer) return;
  document.dispatchEvent(new CustomEvent<OverlayDetail>(OVERLAY_EVENT, { detail: { composer, kind } }));
}

/** Returns its undo. */
export function watchWorkComposerOverlay(onOpen: (detail: OverlayDetail) => void): () => void {
  const listener = (event: Event) => onOpen((event as CustomEvent<OverlayDetail>).detail);
  document.addEventListener(OVERLAY_EVENT, listener);
  return () => document.removeEventListener(OVERLAY_EVENT, listener);
}
