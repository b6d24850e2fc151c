/** Hosts whose web view stays as tall under the keyboard say how much of it is left. */
const KEYBOARD_EVENT = 'orvex:drawer-keyboard-frame';

const CENTER = '--sp-dialog-center-y';

/** Keeps dialogs in the middle of what the keyboard leaves free. Returns its undo. */
export function keepDialogInSight(): () => void {
  let hostHeight: number | undefined;
  const place = () => {
    const heights = [window.innerHeight, window.visualViewport?.height, hostHeight];
    const known = heights.filter((one): one is number => Number.isFinite(one) && Number(one) > 0);
    document.documentElement.style.setProperty(CENTER, `${Math.min(...known) / 2}px`);
  };
  const takeFrame = (event: Event) => {
    hostHeight = (event as CustomEvent<{ visibleHeight?: number } | null>).detail?.visibleHeight;
    place();
  };
  place();
  window.addEventListener('resize', place);
  window.visualViewport?.addEventListener('resize', place);
  window.addEventListener(KEYBOARD_EVENT, takeFrame);
  return () => {
    window.removeEventListener('resize', place);
    window.visualViewport?.removeEventListener('resize', place);
    window.removeEventListener(KEYBOARD_EVENT, takeFrame);
    document.documentElement.style.removeProperty(CENTER);
  };
}
