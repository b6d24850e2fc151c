import { type RefObject, useCallback, useEffect, useState } from 'react';

/** Selections change with every pixel that a finger moves. */
const SETTLE_MS = 50;
const GAP = 10;

interface SelectedPassage {
  text: string;
  /** Where to offer something for it, in pixels of the viewport: below its middle. */
  top: number;
  left: number;
}

function readSelection(container: HTMLElement | null): SelectedPassage | null {
  const selection = window.getSelection();
  const text = selection?.toString().trim();
  if (!selection || selection.isCollapsed || !text || !container?.contains(selection.anchorNode)) return null;
  const { bottom, left, width } = selection.getRangeAt(0).getBoundingClientRect();
  return { text, top: bottom + GAP, left: left + width / 2 };
}

/**
 * The text that is selected within an element; `forget` takes the selection back. While it is in use it stays, though
 * the focus may take the selection along.
 */
export function useSelectedPassage(
  containerRef: RefObject<HTMLElement | null>,
  { enabled, isInUse }: { enabled: boolean; isInUse: boolean },
) {
  const [passage, setPassage] = useState<SelectedPassage | null>(null);

  useEffect(() => {
    if (!enabled || isInUse) return undefined;
    let timer: ReturnType<typeof setTimeout>;
    const settle = () => {
      clearTimeout(timer);
      timer = setTimeout(() => setPassage(readSelection(containerRef.current)), SETTLE_MS);
    };
    document.addEventListener('selectionchange', settle);
    document.addEventListener('mouseup', settle);
    return () => {
      clearTimeout(timer);
      document.removeEventListener('selectionchange', settle);
      document.removeEventListener('mouseup', settle);
    };
  }, [containerRef, enabled, isInUse]);
  useEffect(() => () => setPassage(null), [containerRef, enabled]);

  const forget = useCallback(() => {
    setPassage(null);
    window.getSelection()?.removeAllRanges();
  }, []);

  return { passage, forget };
}
