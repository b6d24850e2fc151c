import { type RefObject, type TouchEvent, useCallback, useEffect, useRef, useState } from 'react';
import { postDrawerMessage, tickHaptically } from './drawerHost';
import { isBackSwipe } from './isBackSwipe';

declare global {
  interface Window {
    /** The host makes room for the keyboard first, and says when the field may take the focus. */
    __orvexSearchLayoutReady?: boolean;
    /** The host has a back swipe of its own. */
    __orvexNativeSearchBack?: boolean;
  }
}

const LAYOUT_EVENT = 'orvex:search-layout-ready';
const RESET_EVENT = 'orvex:drawer-search-reset';

/** A finger that goes further up or down scrolls. */
const SCROLL_PX = 20;

export interface DrawerSearch {
  isOn: boolean;
  text: string;
  /** What is searched for: the text once typing has paused. */
  keyword: string;
  fieldRef: RefObject<HTMLInputElement | null>;
  begin: () => void;
  end: () => void;
  setText: (text: string) => void;
  setKeyword: (keyword: string) => void;
  /** Spread onto the drawer: a swipe to either side leaves the search. */
  swipe: {
    onTouchStart: (event: TouchEvent) => void;
    onTouchMove: (event: TouchEvent) => void;
    onTouchEnd: (event: TouchEvent) => void;
  };
}

export function useDrawerSearch(visible: boolean, standalone: boolean): DrawerSearch {
  const [isOn, setIsOn] = useState(false);
  const [text, setText] = useState('');
  const [keyword, setKeyword] = useState('');
  const fieldRef = useRef<HTMLInputElement>(null);
  const touch = useRef<{ x: number; y: number; at: number }>(undefined);

  const end = useCallback(() => {
    setIsOn(false);
    setText('');
    setKeyword('');
  }, []);
  if (!visible && isOn) end();

  useEffect(() => {
    if (!standalone) return undefined;
    postDrawerMessage({ action: 'search-mode', value: isOn });
    return () => postDrawerMessage({ action: 'search-mode', value: false });
  }, [standalone, isOn]);

  useEffect(() => {
    if (!isOn) return undefined;
    const focus = () => fieldRef.current?.focus({ preventScroll: true });
    const reset = () => {
      fieldRef.current?.blur();
      end();
    };
    if (!standalone || !window.__orvexSearchLayoutReady) focus();
    if (standalone) window.addEventListener(LAYOUT_EVENT, focus);
    window.addEventListener(RESET_EVENT, reset);
    return () => {
      window.removeEventListener(LAYOUT_EVENT, focus);
      window.removeEventListener(RESET_EVENT, reset);
    };
  }, [isOn, standalone, end]);

  const swipe = {
    onTouchStart: ({ touches, target, timeStamp }: TouchEvent) => {
      const isField = target instanceof Element && !!target.closest('.orvex-search-field');
      const isHosts = standalone && window.__orvexNativeSearchBack;
      const isSwipe = isOn && touches.length === 1 && !isField && !isHosts;
      touch.current = isSwipe ? { x: touches[0].clientX, y: touches[0].clientY, at: timeStamp } : undefined;
    },
    onTouchMove: ({ touches }: TouchEvent) => {
      const isScroll = Math.abs(touches[0].clientY - (touch.current?.y ?? 0)) > SCROLL_PX;
      if (touches.length > 1 || isScroll) touch.current = undefined;
    },
    onTouchEnd: ({ changedTouches, timeStamp }: TouchEvent) => {
      const finger = changedTouches[0];
      const from = touch.current;
      touch.current = undefined;
      if (!from || !isBackSwipe(finger.clientX - from.x, finger.clientY - from.y, timeStamp - from.at))
        return;
      tickHaptically();
      fieldRef.current?.blur();
      end();
    },
  };
  return { isOn, text, keyword, fieldRef, begin: () => setIsOn(true), end, setText, setKeyword, swipe };
}
