import { useVirtualizer } from '@tanstack/react-virtual';
import { useLayoutEffect, useRef, useState, type NamedExoticComponent } from 'react';
import './LiveList.css';

interface LiveListProps<Item> {
  items: readonly Item[];
  /** All rows are of one height, in pixels. */
  rowHeight: number;
  /** Made with `memo`: a push draws only the rows whose item has become another object. */
  Row: NamedExoticComponent<{ item: Item }>;
}

/** Above and below what is in view. */
const ROWS_AROUND = 4;

function scrollerOf(element: HTMLElement): HTMLElement {
  for (let box = element.parentElement; box; box = box.parentElement) {
    if (/auto|scroll/.test(getComputedStyle(box).overflowY)) return box;
  }
  return document.documentElement;
}

interface Frame {
  scroller: HTMLElement;
  /** What lies above the list in the box that scrolls. */
  above: number;
}

/** A long list of moving rows in whichever box scrolls: only those near the view exist. */
export function LiveList<Item extends { code: string }>({ items, rowHeight, Row }: LiveListProps<Item>) {
  const list = useRef<HTMLUListElement>(null);
  const [frame, setFrame] = useState<Frame | null>(null);
  useLayoutEffect(() => {
    const element = list.current;
    if (!element) return undefined;
    const scroller = scrollerOf(element);
    const measure = () => {
      const above =
        element.getBoundingClientRect().top - scroller.getBoundingClientRect().top + scroller.scrollTop;
      setFrame((old) => (old?.scroller === scroller && old.above === above ? old : { scroller, above }));
    };
    measure();
    // What lies above may still grow.
    const observer = new ResizeObserver(measure);
    for (const part of Array.from(scroller.children)) observer.observe(part);
    return () => observer.disconnect();
  }, []);
  const virtualizer = useVirtualizer({
    count: items.length,
    getScrollElement: () => frame?.scroller ?? null,
    estimateSize: () => rowHeight,
    getItemKey: (index) => items[index].code,
    overscan: ROWS_AROUND,
    scrollMargin: frame?.above ?? 0,
  });
  return (
    <ul ref={list} className="market-live-list" style={{ height: items.length * rowHeight }}>
      {virtualizer.getVirtualItems().map(({ key, index }) => (
        <li
          key={key}
          aria-setsize={items.length}
          aria-posinset={index + 1}
          style={{ height: rowHeight, transform: `translateY(${index * rowHeight}px)` }}
        >
          <Row item={items[index]} />
        </li>
      ))}
    </ul>
  );
}
