import { type RefObject, useLayoutEffect, useRef } from 'react';
import type { DetailTab } from './detailTabs';

interface TabPlacesOptions {
  activeTab: DetailTab | undefined;
  setActiveTab: (tab: DetailTab) => void;
  /** The tab of changes has nothing to show, and so nothing to scroll to. */
  hasNoChanges: boolean;
}

const heightOf = (element: Element | null) => element?.getBoundingClientRect().height ?? 0;

/**
 * Each tab is where one left it. Once the tabs have reached the upper edge they stay there from tab to tab; before that
 * nothing moves. Returns what chooses a tab.
 */
export function useTabPlaces(
  scroller: RefObject<HTMLElement | null>,
  { activeTab, setActiveTab, hasNoChanges }: TabPlacesOptions,
): (tab: DetailTab) => void {
  /** How far beyond the tabs each one was scrolled. */
  const places = useRef<Partial<Record<DetailTab, number>>>({});
  /** The empty tab was entered with the tabs at the edge, and hasn't the height to hold them there. */
  const isHeld = useRef(false);
  const target = useRef<number>(undefined);

  useLayoutEffect(() => {
    const box = scroller.current;
    const body = box?.querySelector<HTMLElement>('.meeting-detail__body');
    if (!box || !body || typeof ResizeObserver === 'undefined') return undefined;
    const hero = box.querySelector('.meeting-detail__hero');
    const tabs = box.querySelector('.meeting-detail__tabs');
    const isEmpty = activeTab === 'changes' && hasNoChanges;
    const fit = () => {
      const above = heightOf(tabs) + (isEmpty ? heightOf(hero) : 0);
      const { paddingBottom } = getComputedStyle(box);
      const height = Math.floor(box.clientHeight - above - Number.parseFloat(paddingBottom));
      body.style.setProperty('--meeting-detail-body-min-height', `${Math.max(0, height)}px`);
    };
    fit();
    if (target.current !== undefined) box.scrollTo(0, target.current);
    target.current = undefined;
    const observer = new ResizeObserver(fit);
    observer.observe(box);
    if (hero) observer.observe(hero);
    return () => observer.disconnect();
  }, [scroller, activeTab, hasNoChanges]);

  return (next) => {
    const box = scroller.current;
    if (!activeTab || next === activeTab) return;
    if (box) {
      const anchor = Math.floor(heightOf(box.querySelector('.meeting-detail__hero')));
      const isAtEdge = box.scrollTop >= anchor;
      places.current[activeTab] = Math.max(0, box.scrollTop - anchor);
      target.current = isAtEdge || isHeld.current ? anchor + (places.current[next] ?? 0) : box.scrollTop;
      isHeld.current = next === 'changes' && hasNoChanges && (isAtEdge || isHeld.current);
    }
    setActiveTab(next);
  };
}
