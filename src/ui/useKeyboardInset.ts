import { type CSSProperties, useEffect, useState } from 'react';
import { revealField } from './revealField';

/** Less than this is a bar of the browser, no keyboard. In pixels, as everything here. */
const LEAST_KEYBOARD = 100;
const HEADER = 48;
const GAP = 16;
/** Keyboards slide; some tell of it only by what they cover in the end. */
const SLIDE_MS = 350;

interface View {
  height: number;
  bottom: number;
}

function measureView(): View {
  const { height, offsetTop } = window.visualViewport ?? { height: window.innerHeight, offsetTop: 0 };
  const covered = Math.max(0, window.innerHeight - height - offsetTop);
  return { height, bottom: covered > LEAST_KEYBOARD ? covered : 0 };
}

/**
 * Keeps a sheet with fields above the keyboard: styles for its body, none before the first measurement.
 * `reserveHeader` leaves room for the header of the host's own page.
 */
export function useKeyboardInset(
  isEnabled: boolean,
  reserveHeader = false,
): Pick<CSSProperties, 'bottom' | 'maxHeight' | 'paddingBottom'> {
  const [view, setView] = useState<View>();

  useEffect(() => {
    if (!isEnabled) return undefined;
    let timer: ReturnType<typeof setTimeout>;
    const measure = () => {
      const next = measureView();
      setView((last) => (last?.height === next.height && last.bottom === next.bottom ? last : next));
    };
    const measureTwice = () => {
      measure();
      clearTimeout(timer);
      timer = setTimeout(measure, SLIDE_MS);
    };
    const sources: [EventTarget | null, string, () => void][] = [
      [window.visualViewport, 'resize', measure],
      [window.visualViewport, 'scroll', measure],
      [window, 'resize', measure],
      [document, 'focusin', measureTwice],
      [document, 'focusout', measureTwice],
    ];
    measure();
    for (const [target, event, listen] of sources) target?.addEventListener(event, listen);
    return () => {
      clearTimeout(timer);
      for (const [target, event, listen] of sources) target?.removeEventListener(event, listen);
    };
  }, [isEnabled]);

  useEffect(() => {
    if (!isEnabled || !view) return undefined;
    // Long forms scroll by themselves.
    const reveal = () => revealField(document.activeElement?.closest('.profile-editor'), GAP);
    const frame = requestAnimationFrame(reveal);
    return () => cancelAnimationFrame(frame);
  }, [isEnabled, view]);

  if (!view) return {};
  const header = `max(${reserveHeader ? HEADER : 0}px, env(safe-area-inset-top, 0px))`;
  return {
    bottom: view.bottom,
    maxHeight: `max(0px, calc(${view.height}px - ${header} - ${GAP}px))`,
    paddingBottom: view.bottom ? `${GAP}px` : undefined,
  };
}
