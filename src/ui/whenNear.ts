/** Margins count from the box that scrolls: around the window they would do nothing for what lies in a list. */
function scrollBoxOf(element: Element): Element | null {
  let box = element.parentElement;
  while (box && !/auto|scroll/.test(getComputedStyle(box).overflowY)) box = box.parentElement;
  return box;
}

/** Calls `act` once the element is within so many pixels of what one sees. Returns its undo. */
export function whenNear(element: Element | null, margin: number, act: () => void): () => void {
  if (!element || !window.IntersectionObserver) {
    act();
    return () => undefined;
  }
  const observer = new IntersectionObserver(
    (entries) => {
      if (!entries.some(({ isIntersecting }) => isIntersecting)) return;
      observer.disconnect();
      act();
    },
    { root: scrollBoxOf(element), rootMargin: `${margin}px 0px` },
  );
  observer.observe(element);
  return () => observer.disconnect();
}
