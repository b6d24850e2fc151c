import { type RefObject, useEffect } from 'react';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { appStore } from '~/chat/engine/store/store';

/** Tells the store how much of the conversation the reader sees: a new answer is given as much room. */
export function useListHeight(containerRef: RefObject<HTMLElement | null>): void {
  useEffect(() => {
    const container = containerRef.current;
    if (!container) return undefined;
    const observer = new ResizeObserver(() => {
      const { clientHeight } = container;
      // A covered page has none, and comes back as it was.
      if (clientHeight) appStore.dispatch(a2aActions.setViewHight(clientHeight));
    });
    observer.observe(container);
    return () => observer.disconnect();
  }, [containerRef]);
}
