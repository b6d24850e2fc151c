/** Margins count from the box that scrolls: around the window they would do nothing for what lies in a list. */
export function scrollBoxOf(element: Element): Element | null {
  let box = element.parentElement;
  while (box && !/auto|scroll/.test(getComputedStyle(box).overflowY)) box = box.parentElement;
  return box;
}

interface Watch {
  observer: IntersectionObserver;
  tells: Map<Element, (isNear: boolean) => void>;
}

/** By scrolling box and margin: a long list has hundreds of elements, and each observer adds to the work of a frame. */
const watches = new WeakMap<Element, Map<number, Watch>>();

/** All that hasn't come near yet. */
const waiting = new Set<{ element: Element; meet: () => void }>();

function createWatch(root: Element, margin: number): Watch {
  const tells: Watch['tells'] = new Map();
  const observer = new IntersectionObserver(
    (entries) => {
      for (const { target, isIntersecting } of entries) tells.get(target)?.(isIntersecting);
    },
    { root, rootMargin: `${margin}px 0px` },
  );
  return { observer, tells };
}

function watchOf(root: Element, margin: number): Watch {
  const ofRoot = watches.get(root) ?? new Map<number, Watch>();
  watches.set(root, ofRoot);
  const watch = ofRoot.get(margin) ?? createWatch(root, margin);
  ofRoot.set(margin, watch);
  return watch;
}

/** Tells whenever the element comes within so many pixels of what one sees, and when it leaves. Returns its undo. */
export function watchNear(
  element: Element | null,
  margin: number,
  tell: (isNear: boolean) => void,
): () => void {
  if (!element || !window.IntersectionObserver) {
    tell(true);
    return () => undefined;
  }
  const { observer, tells } = watchOf(scrollBoxOf(element) ?? document.documentElement, margin);
  tells.set(element, tell);
  observer.observe(element);
  return () => {
    if (tells.get(element) !== tell) return;
    tells.delete(element);
    observer.unobserve(element);
  };
}

/** Calls `act` once the element is within so many pixels of what one sees. Returns its undo. */
export function whenNear(element: Element | null, margin: number, act: () => void): () => void {
  if (!element || !window.IntersectionObserver) {
    act();
    return () => undefined;
  }
  const meet = () => {
    forget();
    act();
  };
  const entry = { element, meet };
  const unwatch = watchNear(element, margin, (isNear) => isNear && meet());
  const forget = () => {
    waiting.delete(entry);
    unwatch();
  };
  waiting.add(entry);
  return forget;
}

/** For a picture of what nobody has scrolled to: everything in it counts as near. */
export function bringNear(whole: Element): void {
  for (const { element, meet } of waiting) if (whole.contains(element)) meet();
}
