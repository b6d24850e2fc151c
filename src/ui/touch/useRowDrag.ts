import { type PointerEvent, useLayoutEffect, useRef, useState } from 'react';
import { glide } from '~/app/base/glide';

/** The finger is this near to the list's edge, and each of its moves scrolls so far. In pixels. */
const EDGE = 35;
const SCROLL = 10;
const GLIDE = { duration: 180, easing: 'ease-out' };

interface RowDragOptions<Row> {
  rows: readonly Row[];
  /** What stands in its `data-row`. */
  nameOf: (row: Row) => string;
  onMove: (rows: readonly Row[]) => void;
  /** The finger has let go, whether or not anything was moved. */
  onDrop?: (rows: readonly Row[]) => void;
}

interface Drag<Row> {
  name: string;
  /** From the row's top edge to the finger. */
  offsetY: number;
  original: readonly Row[];
}

interface Rect {
  top: number;
  left: number;
  width: number;
}

const rowsIn = (list: Element | null): HTMLElement[] =>
  Array.from(list?.querySelectorAll<HTMLElement>('[data-row]') ?? []);

/**
 * Lets rows with a `data-row` be dragged to another place. The list takes the pointer, so that a row may be drawn anew
 * under the finger; `copyRef` belongs to a copy of the dragged row that follows the finger. `glideTo` shows another order,
 * whose rows slide to their places.
 */
export function useRowDrag<Row>({ rows, nameOf, onMove, onDrop }: RowDragOptions<Row>) {
  const listRef = useRef<HTMLUListElement>(null);
  const copyRef = useRef<HTMLDivElement>(null);
  const drag = useRef<Drag<Row>>(null);
  const [dragged, setDragged] = useState<{ name: string; rect: Rect } | null>(null);
  // Moves come faster than drawings.
  const latest = useRef(rows);
  const topsBefore = useRef<Map<string, number>>(null);

  useLayoutEffect(() => {
    latest.current = rows;
    const before = topsBefore.current;
    topsBefore.current = null;
    if (!before) return;
    for (const row of rowsIn(listRef.current)) {
      const name = row.dataset.row ?? '';
      const top = before.get(name);
      if (top === undefined || name === drag.current?.name) continue;
      row.getAnimations?.().forEach((animation) => animation.cancel());
      const distance = top - row.getBoundingClientRect().top;
      if (Math.abs(distance) > 1 && glide() === 'smooth')
        row.animate([{ transform: `translateY(${distance}px)` }, { transform: 'none' }], GLIDE);
    }
  }, [rows]);

  const glideTo = (next: readonly Row[]) => {
    topsBefore.current = new Map(
      rowsIn(listRef.current).map((row) => [row.dataset.row ?? '', row.getBoundingClientRect().top]),
    );
    latest.current = next;
    onMove(next);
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

  const start = (name: string, event: PointerEvent) => {
    const row = rowsIn(listRef.current).find((one) => one.dataset.row === name);
    if (!row || drag.current) return;
    event.preventDefault();
    listRef.current?.setPointerCapture(event.pointerId);
    const { top, left, width } = row.getBoundingClientRect();
    drag.current = { name, offsetY: event.clientY - top, original: latest.current };
    setDragged({ name, rect: { top, left, width } });
  };
  const drop = () => {
    if (!drag.current) return;
    end();
    onDrop?.(latest.current);
  };

  const listProps = {
    ref: listRef,
    onPointerMove(event: PointerEvent) {
      const list = listRef.current;
      if (!drag.current || !list) return;
      event.preventDefault();
      const { name, offsetY } = drag.current;
      const y = event.clientY;
      if (copyRef.current) copyRef.current.style.top = `${y - offsetY}px`;
      const { top, bottom } = list.getBoundingClientRect();
      if (y < top + EDGE) list.scrollTop -= SCROLL;
      else if (y > bottom - EDGE) list.scrollTop += SCROLL;

      const drawn = rowsIn(list);
      const order = latest.current;
      const isDrawn = drawn.every((row, place) => order[place] && row.dataset.row === nameOf(order[place]));
      if (!isDrawn) return;
      const target = drawn.filter((row) => {
        const rect = row.getBoundingClientRect();
        return row.dataset.row !== name && rect.top + rect.height / 2 < y;
      }).length;
      if (nameOf(order[target]) !== name) glideTo(moveRow(order, nameOf, name, target));
    },
    onPointerUp: drop,
    onPointerCancel: giveUp,
    onLostPointerCapture: giveUp,
  };
  return { dragged, copyRef, listProps, start, glideTo };
}

/** The same rows with one of them at another place. */
export function moveRow<Row>(
  rows: readonly Row[],
  nameOf: (row: Row) => string,
  name: string,
  target: number,
): readonly Row[] {
  const others = rows.filter((row) => nameOf(row) !== name);
  const dragged = rows.filter((row) => nameOf(row) === name);
  return [...others.slice(0, target), ...dragged, ...others.slice(target)];
}
