import { type RefObject, useEffect, useRef } from 'react';
import { useLocation, useNavigationType } from 'react-router';

const LOOK_MS = 100;
/** What was left may have to load again; then the heading does. */
const RETURN_MS = 1000;
/** Screens load their code first; after this long nobody waits for them any more. */
const PATIENCE_MS = 3000;
/** Visits whose last control is remembered. */
const MOST_VISITS = 30;

/** Tells a control again when its screen has been drawn anew, and its figures are others. */
const signOf = (element: Element) =>
  `${element.className}|${element.getAttribute('aria-label') ?? element.textContent}`.replace(
    /[\d.,%+-]+/g,
    '',
  );

const isInReach = (element: Element) =>
  element.getClientRects().length > 0 &&
  getComputedStyle(element).visibility !== 'hidden' &&
  !element.closest('[inert]');

/** What can be the control that was left. Several may say the same: "+1" below each topic. */
const controlsLike = (root: Element | null, sign: string) =>
  [...(root?.querySelectorAll<HTMLElement>('a, button, [tabindex]') ?? [])].filter(
    (element) => signOf(element) === sign && isInReach(element),
  );

/**
 * Whoever goes on by key or with a screen reader arrives at the new screen's heading, and comes back to the control with
 * which he left. For the element that holds all screens.
 */
export function useScreenFocus(): RefObject<HTMLElement | null> {
  const root = useRef<HTMLElement>(null);
  const { key, pathname, search } = useLocation();
  const address = pathname + search;
  const type = useNavigationType();
  const present = useRef({ key, address });
  /** The last control of each visit, and which of those that say the same. */
  const left = useRef(new Map<string, { sign: string; place: number }>());

  useEffect(() => {
    const note = ({ target }: FocusEvent) => {
      if (!(target instanceof Element) || !root.current?.contains(target) || target.matches('h1')) return;
      const visits = left.current;
      visits.delete(present.current.key);
      const sign = signOf(target);
      const place = controlsLike(root.current, sign).findIndex((control) => control === target);
      visits.set(present.current.key, { sign, place });
      if (visits.size > MOST_VISITS) visits.delete([...visits.keys()][0]);
    };
    document.addEventListener('focusin', note);
    return () => document.removeEventListener('focusin', note);
  }, []);

  useEffect(() => {
    const isSameScreen = present.current.address === address;
    present.current = { key, address };
    if (isSameScreen) return undefined;
    const wanted = type === 'POP' ? left.current.get(key) : undefined;
    const begin = performance.now();
    const findControl = () => wanted && controlsLike(root.current, wanted.sign)[wanted.place];
    // A page over another one stands behind it.
    const findHeading = () => [...(root.current?.querySelectorAll('h1') ?? [])].filter(isInReach).pop();

    const timer = setInterval(() => {
      const waited = performance.now() - begin;
      const isTaken = document.activeElement !== document.body;
      const target = isTaken
        ? undefined
        : findControl() || ((!wanted || waited > RETURN_MS) && findHeading());
      if (target) {
        if (target.localName === 'h1') target.tabIndex = -1;
        target.focus({ preventScroll: true });
      }
      if (isTaken || target || waited > PATIENCE_MS) clearInterval(timer);
    }, LOOK_MS);
    return () => clearInterval(timer);
  }, [key, address, type]);

  return root;
}
