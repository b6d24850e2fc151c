import { useCallback } from 'react';
import { useTextScale } from '~/ui/useTextScale';

/** The columns that should fill the screen, and the least that has to be left for another one beside them. */
const FIXED_WIDTH = 386;
const NEXT_COLUMN = 76;

/** For a box with a table: `--column-fit` says how much its first columns shrink on a narrow screen, or grow with the texts. */
export function useColumnFit() {
  const scale = useTextScale();
  return useCallback(
    (box: HTMLElement | null) => {
      if (!box) return undefined;
      const fit = () => {
        const width = box.clientWidth;
        if (!width) return;
        const isNarrow = width < FIXED_WIDTH + NEXT_COLUMN;
        box.style.setProperty('--column-fit', String((isNarrow ? width / FIXED_WIDTH : 1) * scale));
      };
      fit();
      const observer = new ResizeObserver(fit);
      observer.observe(box);
      return () => observer.disconnect();
    },
    [scale],
  );
}
