import { type RefObject, useLayoutEffect, useState } from 'react';

interface Place {
  top: number;
  height: number;
}

/** Where a work screen has room for something over its list: from its header down to its message box. */
export function useFreePlace(element: RefObject<HTMLElement | null>): Place | undefined {
  const [place, setPlace] = useState<Place>();
  useLayoutEffect(() => {
    const screen = element.current?.closest('.orvex-work');
    if (!screen) return undefined;
    const header = screen.querySelector('.orvex-work-header');
    const composer = screen.querySelector('.orvex-work-unified-composer');
    const measure = () => {
      const box = screen.getBoundingClientRect();
      const top = header?.getBoundingClientRect().bottom ?? box.top;
      const below = composer?.getBoundingClientRect();
      // While the team asks something there is no message box.
      const bottom = below?.height ? Math.min(below.top, box.bottom) : box.bottom;
      const height = bottom - top;
      setPlace((before) => (before?.top === top && before.height === height ? before : { top, height }));
    };
    const sizes = new ResizeObserver(measure);
    for (const part of [screen, header, composer]) if (part) sizes.observe(part);
    window.addEventListener('resize', measure);
    window.visualViewport?.addEventListener('resize', measure);
    measure();
    return () => {
      sizes.disconnect();
      window.removeEventListener('resize', measure);
      window.visualViewport?.removeEventListener('resize', measure);
    };
  }, [element]);
  return place;
}
