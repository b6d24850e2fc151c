import { type PointerEvent, useLayoutEffect, useRef, useState } from 'react';
import { glide } from '~/app/base/glide';
import type { WatchlistElement } from '~/market/data/api/normalizeWatchlistItems';

type Items = readonly WatchlistElement[];

/** The finger is this near to the list's edge, and each of its moves scrolls so far. In pixels. */
const EDGE = 35;
const SCROLL = 10;
const GLIDE = { duration: 180, easing: 'ease-out' };

interface Drag {
  code: string;
  /** From the row's top edge to the finger. */
  offsetY: number;
  original: Items;
}

interface Rect {
  top: number;
  left: number;
  width: number;
}

const rowsIn = (list: Element | null): HTMLElement[] =>
  Array.from(list?.querySelectorAll<HTMLElement>('[data-code]') ?? []);

function moved(items: Items, code: string, target: number): Items {
  const others = items.filter((item) => item.code !== code);
  const dragged = items.filter((item) => item.code === code);
  return [...others.slice(0, target), ...dragged, ...others.slice(target)];
}

/**
 * Lets rows with a `data-code` be dragged to another place. The list takes the pointer, so that a row may be drawn anew
 * under the finger; `copyRef` belongs to a copy of the dragged row that follows the finger.
 */
export function useRowDrag(items: Items, setItems: (items: Items) => void) {
  const listRef = useRef<HTMLUListElement>(null);
  const copyRef = useRef<HTMLDivElement>(null);
  const drag = useRef<Drag>(null);
  const [dragged, setDragged] = useState<{ code: string; rect: Rect } | null>(null);
  // Moves come faster than drawings.
  const latest = useRef(items);
  const topsBefore = useRef<Map<string, number>>(null);

  useLayoutEffect(() => {
    latest.current = items;
    const before = topsBefore.current;
    topsBefore.current = null;
    if (!before) return;
    for (const row of rowsIn(listRef.current)) {
      const { code = '' } = row.dataset;
      const top = before.get(code);
      if (top === undefined || code === drag.current?.code) continue;
      row.getAnimations?.().forEach((animation) => animation.cancel());
      const distance = top - row.getBoundingClientRect().top;
      if (Math.abs(distance) > 1 && glide() === 'smooth')
        row.animate([{ transform: `translateY(${distance}px)` }, { transform: 'none' }], GLIDE);
    }
  }, [items]);

  const glideTo = (next: Items) => {
    topsBefore.current = new Map(
      rowsIn(listRef.current).map((row) => [row.dataset.code ?? '', row.getBoundingClientRect().top]),
    );
    latest.current = next;
    setItems(next);
  };
  const end = () => {
    drag.current = null;
    setDragged(null);
  };
  const giveUp = () => {
    if (!drag.current) return;
    const { original } = drag.current;
    end();
    glideTo(original);
  };

  const start = (code: string, event: PointerEvent) => {
    const row = rowsIn(listRef.current).find((one) => one.dataset.code === code);
    if (!row || drag.current) return;
    event.preventDefault();
    listRef.current?.setPointerCapture(event.pointerId);
    const { top, left, width } = row.getBoundingClientRect();
    drag.current = { code, offsetY: event.clientY - top, original: latest.current };
    setDragged({ code, rect: { top, left, width } });
  };

  const listProps = {
    ref: listRef,
    onPointerMove(event: PointerEvent) {
      const list = listRef.current;
      if (!drag.current || !list) return;
      event.preventDefault();
      const { code, offsetY } = drag.current;
      const y = event.clientY;
      if (copyRef.current) copyRef.current.style.top = `${y - offsetY}px`;
      const { top, bottom } = list.getBoundingClientRect();
      if (y < top + EDGE) list.scrollTop -= SCROLL;
      else if (y > bottom - EDGE) list.scrollTop += SCROLL;

      const rows = rowsIn(list);
      const isDrawn = rows.every((row, place) => row.dataset.code === latest.current[place]?.code);
      if (!isDrawn) return;
      const target = rows.filter((row) => {
        const rect = row.getBoundingClientRect();
        return row.dataset.code !== code && rect.top + rect.height / 2 < y;
      }).length;
      if (latest.current[target]?.code !== code) glideTo(moved(latest.current, code, target));
    },
    onPointerUp: end,
    onPointerCancel: giveUp,
    onLostPointerCapture: giveUp,
  };
  return { dragged, copyRef, listProps, start };
}
