/** Margins count from the box that scrolls: around the window they would do nothing for what lies in a list. */
function scrollBoxOf(element: Element): Element | null {
  let box = element.parentElement;
  while (box && !/auto|scroll/.test(getComputedStyle(box).overflowY)) box = box.parentElement;
  return box;
}

interface Watch {
  observer: IntersectionObserver;
  acts: Map<Element, () => void>;
}

/** By scrolling box and margin: a long list has hundreds of elements, and each observer adds to the work of a frame. */
const watches = new WeakMap<Element, Map<number, Watch>>();

function createWatch(root: Element, margin: number): Watch {
  const acts: Watch['acts'] = new Map();
  const observer = new IntersectionObserver(
    (entries) => {
      for (const { target, isIntersecting } of entries) {
        const act = acts.get(target);
        if (!isIntersecting || !act) continue;
        observer.unobserve(target);
        acts.delete(target);
        act();
      }
    },
    { root, rootMargin: `${margin}px 0px` },
  );
  return { observer, acts };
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
  const { observer, acts } = watchOf(scrollBoxOf(element) ?? document.documentElement, margin);
  acts.set(element, act);
  observer.observe(element);
  return () => {
    if (acts.get(element) !== act) return;
    acts.delete(element);
    observer.unobserve(element);
  };
}
