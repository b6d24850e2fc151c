import { type RefObject, useLayoutEffect } from 'react';

const GAP_PX = 8;

/** While the list is shown, the dock of an upload stands below its heads, whose height depends on the list. */
export function useDockPlace(body: RefObject<HTMLElement | null>, isShown: boolean): void {
  useLayoutEffect(() => {
    const list = body.current;
    const container = list?.closest<HTMLElement>('.app-container');
    if (!isShown || !list || !container) return undefined;
    const place = () => {
      const top = list.getBoundingClientRect().top - container.getBoundingClientRect().top + GAP_PX;
      container.style.setProperty('--meeting-upload-dock-top', `${top}px`);
    };
    // The list grows when its heads shrink.
    const observer = typeof ResizeObserver === 'undefined' ? undefined : new ResizeObserver(place);
    observer?.observe(list);
    place();
    return () => {
      observer?.disconnect();
      container.style.removeProperty('--meeting-upload-dock-top');
    };
  }, [body, isShown]);
}
