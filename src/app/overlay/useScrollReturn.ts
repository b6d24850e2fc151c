import { type RefObject, useCallback, useEffect, useLayoutEffect, useRef } from 'react';

interface SavedScroll {
  element: Element;
  top: number;
  left: number;
}

/** What was scrolled, and the conversation even at its top: answers that grow underneath move it. */
function readPositions(root: Element | null): SavedScroll[] {
  return [...(root?.querySelectorAll('*') ?? [])]
    .filter((element) => {
      const { scrollTop, scrollLeft, classList } = element;
      return scrollTop !== 0 || scrollLeft !== 0 || classList.contains('chat-list-container');
    })
    .map((element) => ({ element, top: element.scrollTop, left: element.scrollLeft }));
}

/**
 * Brings the scroll positions of covered screens back when these show again. Returns the function that notes them,
 * to be called before the screens are covered.
 */
export function useScrollReturn(
  root: RefObject<Element | null>,
  { isCovered, isBack, place }: { isCovered: boolean; isBack: boolean; place: object },
): () => void {
  const saved = useRef<SavedScroll[]>([]);
  const wasCovered = useRef(false);
  const isRestoring = useRef(false);

  useLayoutEffect(() => {
    const returns = wasCovered.current && isBack;
    wasCovered.current = isCovered;
    if (!returns) return undefined;
    let frame = 0;
    // Lists measure their rows again once they show, in this frame or the next, and move while they do.
    const restore = (passesLeft: number) => {
      isRestoring.current = passesLeft > 0;
      for (const { element, top, left } of saved.current) {
        if (element.isConnected) Object.assign(element, { scrollTop: top, scrollLeft: left });
      }
      if (passesLeft > 0) frame = requestAnimationFrame(() => restore(passesLeft - 1));
    };
    restore(2);
    return () => {
      cancelAnimationFrame(frame);
      isRestoring.current = false;
    };
  }, [isCovered, isBack, place]);

  // Going forward in the history covers the screens again without anybody noting the positions.
  useEffect(() => {
    const element = root.current;
    if (!isBack || !element) return undefined;
    const follow = () => {
      if (isRestoring.current) return;
      for (const entry of saved.current) {
        entry.top = entry.element.scrollTop;
        entry.left = entry.element.scrollLeft;
      }
    };
    const options = { capture: true, passive: true };
    element.addEventListener('scroll', follow, options);
    return () => element.removeEventListener('scroll', follow, options);
  }, [root, isBack]);

  return useCallback(() => {
    saved.current = readPositions(root.current);
  }, [root]);
}
