/** Margins count from the box that scrolls: around the window they would do nothing for what lies in a list. */
export function scrollBoxOf(element: Element): Element | null {
  let box = element.parentElement;
  while (box && !/auto|scroll/.test(getComputedStyle(box).overflowY)) box = box.parentElement;
  return box;
}

interface Watch {
  observer: IntersectionObserver;
  meets: Map<Element, () => void>;
}

/** By scrolling box and margin: a long list has hundreds of elements, and each observer adds to the work of a frame. */
const watches = new WeakMap<Element, Map<number, Watch>>();

/** All that hasn't come near yet. */
const waiting = new Set<{ element: Element; meet: () => void }>();

function createWatch(root: Element, margin: number): Watch {
  const meets: Watch['meets'] = new Map();
  const observer = new IntersectionObserver(
    (entries) => {
      for (const { target, isIntersecting } of entries) if (isIntersecting) meets.get(target)?.();
    },
    { root, rootMargin: `${margin}px 0px` },
  );
  return { observer, meets };
}

function watchOf(root: Element, margin: number): Watch {
  const ofRoot = watches.get(root) ?? new Map<number, Watch>();
  watches.set(root, ofRoot);
  const watch = ofRoot.get(margin) ?? createWatch(root, margin);
  ofRoot.set(margin, watch);
  return watch;
}

/** Calls `act` once the element is within so many pixels of what one sees. Returns its undo. */
export function whenNear(element: Element | null, margin: number, act: () => void): () => void {
  if (!element || !window.IntersectionObserver) {
    act();
    return () => undefined;
  }
  const { observer, meets } = watchOf(scrollBoxOf(element) ?? document.documentElement, margin);
  const meet = () => {
    forget();
    act();
  };
  const entry = { element, meet };
  const forget = () => {
    waiting.delete(entry);
    if (meets.get(element) !== meet) return;
    meets.delete(element);
    observer.unobserve(element);
  };
  waiting.add(entry);
  meets.set(element, meet);
  observer.observe(element);
  return forget;
}

/** For a picture of what nobody has scrolled to: everything in it counts as near. */
export function bringNear(whole: Element): void {
  for (const { element, meet } of waiting) if (whole.contains(element)) meet();
}
