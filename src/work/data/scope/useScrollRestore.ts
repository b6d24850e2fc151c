import { type RefObject, useLayoutEffect } from 'react';
import { readScope, useWorkScope } from './workScope';

/** Lists round their positions. */
const CLOSE_PX = 2;

/** Brings a list back to where the user left it, also when its rows come later. A touch ends that. */
export function useScrollRestore(
  container: RefObject<HTMLElement | null>,
  selector: string,
  key: string,
  enabled: boolean,
): void {
  const map = useWorkScope();
  useLayoutEffect(() => {
    const list = enabled ? container.current?.querySelector<HTMLElement>(selector) : undefined;
    if (!list) return undefined;
    const target = readScope<number>(map, key) ?? 0;
    let isRestoring = target > 0;
    const store = () => {
      if (!isRestoring && list.isConnected) map.set(key, list.scrollTop);
    };
    const restore = () => {
      if (!isRestoring) return;
      list.scrollTop = target;
      if (Math.abs(list.scrollTop - target) <= CLOSE_PX) isRestoring = false;
    };
    const takeOver = () => {
      isRestoring = false;
      store();
    };
    if (target) restore();
    else list.scrollTop = 0;

    const content = new MutationObserver(restore);
    content.observe(list, { childList: true, subtree: true, characterData: true });
    const size = typeof ResizeObserver === 'function' ? new ResizeObserver(restore) : undefined;
    size?.observe(list);
    for (const child of list.children) size?.observe(child);
    list.addEventListener('scroll', store, { passive: true });
    list.addEventListener('wheel', takeOver, { passive: true });
    list.addEventListener('touchstart', takeOver, { passive: true });
    return () => {
      store();
      content.disconnect();
      size?.disconnect();
      list.removeEventListener('scroll', store);
      list.removeEventListener('wheel', takeOver);
      list.removeEventListener('touchstart', takeOver);
    };
  }, [container, selector, key, enabled, map]);
}
