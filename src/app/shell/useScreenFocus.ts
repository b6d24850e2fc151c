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
      const alike = [...root.current.getElementsByClassName(target.className)].filter(
        (one) => signOf(one) === sign,
      );
      visits.set(present.current.key, { sign, place: Math.max(0, alike.indexOf(target)) });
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
    const all = (selector: string) => [...(root.current?.querySelectorAll<HTMLElement>(selector) ?? [])];
    const findControl = () =>
      wanted &&
      all('a, button, [tabindex]').filter((element) => signOf(element) === wanted.sign && isInReach(element))[
        wanted.place
      ];
    // A page over another one stands behind it.
    const findHeading = () => all('h1').filter(isInReach).pop();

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
