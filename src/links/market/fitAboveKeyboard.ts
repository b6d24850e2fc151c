import { revealField } from '~/ui/revealField';

declare global {
  interface Window {
    /** Called by the host with the height of its keyboard in device pixels: 0 when it closes. */
    onKeyBoardHeightChange?: (keyboard?: { height?: unknown }) => void;
  }
}

const KEYBOARD_OPEN = 'orvex-link-activation--keyboard-open';
/** What takes less is a bar of the browser. In pixels, as everything here. */
const LEAST_KEYBOARD = 120;
const MARGIN = 12;
/** Keyboards slide; some tell of it only by what they cover in the end. */
const SLIDE_MS = 350;

/**
 * Keeps a dialog over the whole screen no higher than what the keyboard leaves free, and the field that is written in within
 * `body`, its part that scrolls. Returns its undo.
 */
export function fitAboveKeyboard(dialog: HTMLElement, body: HTMLElement): () => void {
  let whole = window.innerHeight;
  /** As the host tells: its web view may stay as high as it was. */
  let keyboard = 0;
  let timer: ReturnType<typeof setTimeout>;
  let frame = 0;

  const fit = () => {
    whole = Math.max(whole, window.innerHeight);
    const view = window.visualViewport;
    const heights = [
      window.innerHeight,
      document.documentElement.clientHeight,
      view ? view.height + view.offsetTop : 0,
      keyboard && Math.max(1, whole - keyboard / (window.devicePixelRatio || 1)),
    ];
    const free = Math.min(...heights.filter((height) => height > 0));
    if (!Number.isFinite(free)) return;
    dialog.style.maxHeight = `${Math.floor(free)}px`;
    const wasOpen = dialog.classList.contains(KEYBOARD_OPEN);
    const isOpen = dialog.classList.toggle(KEYBOARD_OPEN, free < whole - LEAST_KEYBOARD);
    if (isOpen && !wasOpen) body.scrollTop = 0;
    cancelAnimationFrame(frame);
    frame = requestAnimationFrame(() => revealField(body, MARGIN));
  };
  const fitTwice = () => {
    fit();
    clearTimeout(timer);
    timer = setTimeout(fit, SLIDE_MS);
  };
  const turn = () => {
    whole = window.innerHeight;
    keyboard = 0;
    fit();
  };
  const earlier = window.onKeyBoardHeightChange;
  const hear: typeof earlier = (told) => {
    keyboard = Math.max(0, Number(told?.height) || 0);
    fit();
    earlier?.(told);
  };

  const sources: [EventTarget | null, string, () => void][] = [
    [window, 'resize', fit],
    [window, 'orientationchange', turn],
    [window.visualViewport, 'resize', fit],
    [window.visualViewport, 'scroll', fit],
    [dialog, 'focusin', fitTwice],
    [dialog, 'focusout', fitTwice],
  ];
  for (const [target, event, listen] of sources) target?.addEventListener(event, listen);
  window.onKeyBoardHeightChange = hear;
  fit();
  return () => {
    clearTimeout(timer);
    cancelAnimationFrame(frame);
    for (const [target, event, listen] of sources) target?.removeEventListener(event, listen);
    if (window.onKeyBoardHeightChange === hear) window.onKeyBoardHeightChange = earlier;
  };
}
