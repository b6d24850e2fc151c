import { useEffect, useLayoutEffect, useRef, useState } from 'react';
import { isComposingKey } from '../isComposingKey';
import { useLayer } from './useLayer';

/** What can take the focus by Tab. */
const STOPS =
  'a[href], button:not(:disabled), input:not(:disabled), select:not(:disabled), textarea:not(:disabled), [tabindex="0"], [contenteditable="true"]';

/** The dialogs on the page, the uppermost last. */
const dialogs: HTMLElement[] = [];

/** Where the focus goes back to when a dialog closes: the first of them that is still on the page. */
const openersOf = new WeakMap<Element, readonly Element[]>();

/** What has the focus now. In a menu it goes with the menu, whose own opener is next. */
function currentOpeners(): readonly Element[] {
  const { activeElement } = document;
  const menu = dialogs.find((dialog) => dialog.contains(activeElement));
  return [...(activeElement ? [activeElement] : []), ...((menu && openersOf.get(menu)) ?? [])];
}

const isVisible = (element: HTMLElement): boolean => element.getClientRects().length > 0;

/** Tab goes round inside the dialog. */
function keepTabInside(dialog: HTMLElement, event: KeyboardEvent): void {
  const stops = Array.from(dialog.querySelectorAll<HTMLElement>(STOPS)).filter(isVisible);
  const { activeElement } = document;
  const from = event.shiftKey ? stops[0] : stops[stops.length - 1];
  const isInside = activeElement !== dialog && dialog.contains(activeElement);
  if (isInside && activeElement !== from) return;
  event.preventDefault();
  (event.shiftKey ? stops[stops.length - 1] : stops[0])?.focus();
}

/** What stands before the uppermost dialog. */
let silenced: Element[] = [];

/**
 * Some screen readers take no notice of `aria-modal`, and would read on into the page. Called whenever a dialog comes or
 * goes, since they don't always close in turn.
 */
function silencePage(): void {
  for (const element of silenced) element.removeAttribute('aria-hidden');
  silenced = [];
  for (let inner = dialogs.at(-1) ?? null; inner && inner !== document.body; inner = inner.parentElement)
    for (let other = inner.previousElementSibling; other; other = other.previousElementSibling)
      if (!other.matches('[aria-hidden], [role=status]')) silenced.push(other);
  for (const element of silenced) element.setAttribute('aria-hidden', 'true');
}

interface ModalOptions {
  /** What a screen reader calls it. */
  label: string;
  onClose: () => void;
  /** False while it is on its way out. */
  isOpen?: boolean;
  /** A field in it is about to take the focus; until then what is typed goes where it went before. */
  hasFocusedField?: boolean;
}

/**
 * Spread onto the element of everything that has to be dealt with before the page goes on: it has a role and a name,
 * takes the focus, keeps it and gives it back, and closes by Escape and by one step back.
 */
export function useModal({ label, onClose, isOpen = true, hasFocusedField = false }: ModalOptions) {
  const ref = useRef<HTMLDivElement>(null);
  const close = useRef(onClose);
  useLayoutEffect(() => {
    close.current = onClose;
  });
  useLayer(onClose, isOpen);
  // Read before a field in the dialog takes the focus by itself.
  const [{ openers, wasOpen }, setOpening] = useState(() => ({ openers: currentOpeners(), wasOpen: isOpen }));
  // A dialog that stays on the page opens again from elsewhere.
  if (wasOpen !== isOpen) setOpening({ openers: isOpen ? currentOpeners() : openers, wasOpen: isOpen });

  useEffect(() => {
    const dialog = ref.current;
    if (!isOpen || !dialog) return undefined;
    dialogs.push(dialog);
    openersOf.set(dialog, openers);
    const isUppermost = () => dialogs[dialogs.length - 1] === dialog;
    if (!hasFocusedField && !dialog.contains(document.activeElement)) dialog.focus({ preventScroll: true });
    // The browser refuses to hide what has the focus, and doesn't come back to it.
    if (dialog.contains(document.activeElement)) silencePage();
    else dialog.addEventListener('focusin', silencePage, { once: true });

    const handleKey = (event: KeyboardEvent) => {
      // A menu inside the dialog has its own Escape.
      if (!isUppermost() || event.defaultPrevented) return;
      if (event.key === 'Tab') keepTabInside(dialog, event);
      if (event.key === 'Escape' && !isComposingKey(event)) close.current();
    };
    const handleFocus = ({ target }: FocusEvent) => {
      // Menus and messages that the dialog opens stand behind it in the document; the page stands before it.
      const isPage =
        target instanceof Node && dialog.compareDocumentPosition(target) === Node.DOCUMENT_POSITION_PRECEDING;
      if (isPage && isUppermost()) dialog.focus({ preventScroll: true });
    };
    document.addEventListener('keydown', handleKey);
    document.addEventListener('focusin', handleFocus);
    return () => {
      document.removeEventListener('keydown', handleKey);
      document.removeEventListener('focusin', handleFocus);
      dialogs.splice(dialogs.indexOf(dialog), 1);
      silencePage();
      // Whoever has sent the focus elsewhere by now meant it.
      const isFree = document.activeElement === document.body || dialog.contains(document.activeElement);
      const opener = openers.find(({ isConnected }) => isConnected);
      if (isFree && opener instanceof HTMLElement) opener.focus({ preventScroll: true });
    };
  }, [isOpen, openers, hasFocusedField]);

  return { ref, role: 'dialog', 'aria-modal': true, 'aria-label': label, tabIndex: -1 } as const;
}
