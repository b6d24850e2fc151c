import { type RefObject, useEffect, useRef } from 'react';

/**
 * Rows far from what the reader sees keep their place and their height, but are neither laid out nor painted. Near ones
 * are left as they are, since such a row would also hold its menus and layers within its own bounds.
 */
export function useRestingRows(
  containerRef: RefObject<HTMLElement | null>,
  listRef: RefObject<HTMLElement | null>,
  rows: readonly unknown[],
): void {
  const observer = useRef<IntersectionObserver>(undefined);

  useEffect(() => {
    observer.current = new IntersectionObserver(
      (entries) => {
        for (const { target, isIntersecting, boundingClientRect } of entries) {
          const row = target as HTMLElement;
          if (!isIntersecting) row.style.setProperty('--row-height', `${boundingClientRect.height}px`);
          row.toggleAttribute('data-rests', !isIntersecting);
        }
      },
      { root: containerRef.current, rootMargin: '150% 0px' },
    );
    return () => observer.current?.disconnect();
  }, [containerRef]);

  useEffect(() => {
    const all = [...(listRef.current?.querySelectorAll(':scope > .chat-list-round') ?? [])];
    // The last one may be growing.
    const last = all.pop();
    if (last) observer.current?.unobserve(last);
    for (const row of all) observer.current?.observe(row);
  }, [listRef, rows]);
}
