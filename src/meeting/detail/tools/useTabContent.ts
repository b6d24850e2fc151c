import { type RefObject, useEffect, useRef, useState } from 'react';
import { glide } from '~/app/base/glide';
import type { DetailTab } from '../detailTabs';
import { markPhrase } from './markPhrase';
import { hasVisibleText } from './visibleText';

export const tabContent = (root: Element | null, tab: DetailTab): Element | null =>
  root?.querySelector(`[data-meeting-tab-content="${tab}"]`) ?? null;

/** A film tells its time four times a second. */
const isPlayers = ({ target }: MutationRecord) =>
  !!(target instanceof Element ? target : target.parentElement)?.closest('.meeting-player__controls');

interface TabContentState {
  /** There is something to read, and so to copy and to search. */
  hasContent: boolean;
  /** How often the phrase stands in it. */
  matchCount: number;
  /** Brings the first place into sight. */
  showFirst: () => void;
}

/** Watches what the open tab shows, and marks a phrase in it, "" for none. */
export function useTabContent(
  rootRef: RefObject<Element | null>,
  tab: DetailTab,
  phrase: string,
): TabContentState {
  const [hasContent, setHasContent] = useState(false);
  const [matchCount, setMatchCount] = useState(0);
  const first = useRef<Element>(undefined);

  useEffect(() => {
    const root = rootRef.current;
    if (!root) return undefined;
    let frame = 0;
    let marks: ReturnType<typeof markPhrase> | undefined;
    const look = () => {
      const content = tabContent(root, tab);
      marks?.remove();
      setHasContent(hasVisibleText(content));
      marks = phrase ? markPhrase(content, phrase) : undefined;
      setMatchCount(marks?.count ?? 0);
      first.current = marks?.first;
      // The marks themselves are no change.
      observer.takeRecords();
    };
    const observer = new MutationObserver((changes) => {
      if (changes.every(isPlayers)) return;
      cancelAnimationFrame(frame);
      frame = requestAnimationFrame(look);
    });
    look();
    observer.observe(root, {
      childList: true,
      subtree: true,
      characterData: true,
      attributeFilter: ['hidden', 'class', 'aria-hidden'],
    });
    return () => {
      cancelAnimationFrame(frame);
      observer.disconnect();
      marks?.remove();
    };
  }, [rootRef, tab, phrase]);

  const showFirst = () => first.current?.scrollIntoView({ block: 'center', behavior: glide() });
  return { hasContent, matchCount, showFirst };
}
