import { useVirtualizer } from '@tanstack/react-virtual';
import { memo, useLayoutEffect, useMemo, useRef, useState, type NamedExoticComponent } from 'react';
import { useTextScale } from '~/ui/useTextScale';
import './LiveList.css';

interface LiveListProps<Item> {
  items: readonly Item[];
  /** All rows are of one height, in pixels of a phone that draws texts in their usual size. */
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

interface PlaceProps<Item> {
  item: Item;
  index: number;
  count: number;
  height: number;
}

/** A row at its place: one whose item and place are as before costs a push nothing. */
const placeOf = <Item,>(Row: NamedExoticComponent<{ item: Item }>) =>
  memo(function Place({ item, index, count, height }: PlaceProps<Item>) {
    return (
      <li
        aria-setsize={count}
        aria-posinset={index + 1}
        style={{ height, transform: `translateY(${index * height}px)` }}
      >
        <Row item={item} />
      </li>
    );
  });

interface Frame {
  scroller: HTMLElement;
  /** What lies above the list in the box that scrolls. */
  above: number;
}

function Rows<Item extends { code: string }>({ items, rowHeight, Row }: LiveListProps<Item>) {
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
  const Place = useMemo(() => placeOf(Row), [Row]);
  // It keeps its own measures by place. With keys of ours it would take them all anew at each push.
  const virtualizer = useVirtualizer({
    count: items.length,
    getScrollElement: () => frame?.scroller ?? null,
    estimateSize: () => rowHeight,
    overscan: ROWS_AROUND,
    scrollMargin: frame?.above ?? 0,
  });
  /** The same security may stand in several lines. */
  const lines = new Map<string, number>();
  const keyOf = ({ code }: Item) => {
    const line = lines.get(code) ?? 0;
    lines.set(code, line + 1);
    return `${code} ${line}`;
  };
  return (
    <ul ref={list} className="market-live-list" style={{ height: items.length * rowHeight }}>
      {virtualizer.getVirtualItems().map(({ index }) => (
        <Place
          key={keyOf(items[index])}
          item={items[index]}
          index={index}
          count={items.length}
          height={rowHeight}
        />
      ))}
    </ul>
  );
}

/** A long list of moving rows in whichever box scrolls: only those near the view exist. */
export function LiveList<Item extends { code: string }>({ rowHeight, ...list }: LiveListProps<Item>) {
  const scale = useTextScale();
  return <Rows key={scale} {...list} rowHeight={rowHeight * scale} />;
}
