const CONTROLS = 'button,a,input,textarea,[contenteditable="true"],[role="button"]';
const TEXT_ENTRIES = 'input,textarea,select,[contenteditable="true"]';
const MODALS = 'dialog[open],[role="dialog"][aria-modal="true"]';

function isWithin(target: EventTarget | null | undefined, selector: string): boolean {
  try {
    return target instanceof Element && target.closest(selector) !== null;
  } catch {
    return false;
  }
}

export const isOnControl = (target: EventTarget | null): boolean => isWithin(target, CONTROLS);
export const isInTextEntry = (target: EventTarget | null | undefined): boolean =>
  isWithin(target, TEXT_ENTRIES);

function isShown(element: HTMLElement): boolean {
  if (element.hidden || element.getAttribute('aria-hidden') === 'true') return false;
  try {
    const { display, visibility } = getComputedStyle(element);
    return display !== 'none' && visibility !== 'hidden';
  } catch {
    return true;
  }
}

/** Asked at every change of the page: styles are computed only for what may be a dialog. */
export function hasOpenModal(): boolean {
  try {
    return [...document.querySelectorAll<HTMLElement>(MODALS)].some(isShown);
  } catch {
    return false;
  }
}
