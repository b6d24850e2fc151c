/*
 * Moves a class name from shown to hiding to none, with one shared timer, so that a new event
 * cancels the step still pending from the last.
 */
import { type RefObject, useEffect, useEffectEvent, useRef, useState } from 'react';
import type { TagInputHandle } from '../../tags/editor/TagInputProps';

const FADE_MS = 300;

/** Shows where a long text is scrolled to while something happens, and then lets the bar fade. */
export function useFadingScrollbar(handle: RefObject<TagInputHandle | null>, text: string | undefined) {
  const [className, setClassName] = useState('');
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);

  const after = (ms: number, next: () => void) => {
    clearTimeout(timer.current);
    timer.current = setTimeout(next, ms);
  };
  const fade = () => {
    setClassName('scrollable scrollbar-hiding');
    after(FADE_MS, () => setClassName(''));
  };
  const show = (ms?: number) => {
    const field = handle.current?.textareaRef.current;
    clearTimeout(timer.current);
    if (!field || field.scrollHeight <= field.clientHeight) return;
    setClassName('scrollable');
    if (ms) after(ms, fade);
  };

  // The effect event calls the latest show without being a dependency, so the effect runs for a
  // new text and not at each render.
  const showText = useEffectEvent(() => show(1200));
  useEffect(() => showText(), [text]);
  useEffect(() => () => clearTimeout(timer.current), []);

  return {
    className,
    listeners: {
      // After the last scroll event the bar stands for 1000 ms, has the hiding class for 300 ms
      // and loses it at 1300 ms.
      onScroll: () => show(1000),
      // Without a time no fade is planned, so the bar stays while the pointer rests.
      onPointerEnter: () => show(),
      onPointerLeave: () => after(800, fade),
    },
  };
}
