import { useEffectEvent, useLayoutEffect, useRef } from 'react';
import './KeyboardLayer.css';

/** The nearest title bar above the box: the page's, or that of the sheet in which the box stands. */
function headerAbove(element: HTMLElement): HTMLElement | null {
  for (let place = element.parentElement; place; place = place.parentElement) {
    const header = place.querySelector<HTMLElement>(':scope > header');
    if (header) return header;
  }
  return null;
}

interface KeyboardLayerProps {
  /** The keyboard is up. */
  isTyping: boolean;
  blur: () => void;
}

/** A tap beside the box closes the keyboard and does nothing else. One on the title bar does what it shows, too. */
export function KeyboardLayer({ isTyping, blur }: KeyboardLayerProps) {
  const ref = useRef<HTMLDivElement>(null);
  const close = useEffectEvent(blur);
  useLayoutEffect(() => {
    const layer = ref.current;
    const header = isTyping && layer ? headerAbove(layer) : null;
    if (!layer || !header) return undefined;
    layer.style.top = '0';
    layer.style.top = `${header.getBoundingClientRect().bottom - layer.getBoundingClientRect().top}px`;
    const listener = () => close();
    header.addEventListener('click', listener, true);
    return () => header.removeEventListener('click', listener, true);
  }, [isTyping]);
  return <div ref={ref} className="wm-modal-dark wm-modal-mask" hidden={!isTyping} onTouchStart={blur} />;
}
