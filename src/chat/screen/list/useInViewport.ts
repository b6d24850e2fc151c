import { type RefObject, useEffect, useState } from 'react';

interface Viewport {
  root: RefObject<HTMLElement | null>;
  rootMargin?: string;
  threshold?: number;
}

/** Whether the watched element can be seen; hand the returned function over as its `ref`. */
export function useInViewport({ root, rootMargin = '100px', threshold = 0.3 }: Viewport) {
  const [element, watch] = useState<Element | null>(null);
  const [isInView, setIsInView] = useState(false);
  useEffect(() => {
    if (!element) return undefined;
    // A busy phone tells of several crossings at once, the last one last.
    const observer = new IntersectionObserver(
      (crossings) => setIsInView(crossings[crossings.length - 1].isIntersecting),
      { root: root.current, rootMargin, threshold },
    );
    observer.observe(element);
    return () => observer.disconnect();
  }, [element, root, rootMargin, threshold]);
  return { watch, isInView };
}
