import { type RefObject, useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import { beijingToday } from '../records/beijingTime';
import { findDay, readListPlace, shiftOf } from './listPlace';
import { meetingPageMemory } from './meetingPageMemory';

interface ListPlaceOptions {
  /** Of the list. */
  listKey: string;
  rows: readonly unknown[];
  isShown: boolean;
}

/** Where rows come or go above what one sees, some browsers scroll along by themselves. */
const BROWSER_KEEPS_PLACE = !!globalThis.CSS?.supports?.('overflow-anchor', 'auto');

/**
 * Keeps the reader's place: rows that come or go above it move nothing before his eyes, and a list that he comes back to
 * is where he left it. Also tells the month that he sees.
 */
export function useMeetingPlace({ listKey, rows, isShown }: ListPlaceOptions): {
  /** For the element that scrolls. */
  box: RefObject<HTMLDivElement | null>;
  /** "YYYY-MM" */
  month: string;
} {
  const box = useRef<HTMLDivElement>(null);
  const [month, setMonth] = useState(() => beijingToday().slice(0, 7));
  /** None at the beginning, and after something has lain over the list. */
  const shownKey = useRef<string>(undefined);
  const isNew = useRef(true);

  const note = useEffectEvent(() => {
    const place = box.current && readListPlace(box.current);
    if (!place) return;
    meetingPageMemory().places.set(listKey, place);
    if (/^\d{4}-/.test(place.day)) setMonth(place.day.slice(0, 7));
  });

  useLayoutEffect(() => {
    const list = box.current;
    if (!list || !isShown || !rows.length) {
      shownKey.current = undefined;
      return;
    }
    const isOther = shownKey.current !== listKey;
    const place = meetingPageMemory().places.get(listKey);
    let top = list.scrollTop;
    if (place && isOther) top = place.scrollTop + shiftOf(list, place);
    else if (place) top += BROWSER_KEEPS_PLACE ? 0 : shiftOf(list, place);
    else if (isOther) {
      // Lists begin in the future; who opens one wants to know what is on.
      const today = isNew.current && findDay(list, beijingToday());
      top = today ? top + today.getBoundingClientRect().top - list.getBoundingClientRect().top : 0;
    }
    // Writing it ends a fling of the finger.
    if (Math.abs(top - list.scrollTop) >= 1) list.scrollTop = top;
    shownKey.current = listKey;
    isNew.current = false;
    note();
  }, [listKey, rows, isShown]);

  useEffect(() => {
    const list = box.current;
    if (!list || !isShown) return undefined;
    let frame = 0;
    const look = () => {
      cancelAnimationFrame(frame);
      frame = requestAnimationFrame(() => note());
    };
    list.addEventListener('scroll', look, { passive: true });
    window.addEventListener('resize', look);
    return () => {
      cancelAnimationFrame(frame);
      list.removeEventListener('scroll', look);
      window.removeEventListener('resize', look);
    };
  }, [isShown]);

  return { box, month };
}
