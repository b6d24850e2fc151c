import { memo, useMemo, useRef, type ComponentType } from 'react';
import { isEqualData } from '~/app/base/records/isEqualData';
import { useTextScale } from '~/ui/useTextScale';
import './LiveList.css';
import { useNearRows } from './useNearRows';

interface LiveListProps<Item> {
  items: readonly Item[];
  /** All rows are of one height, in pixels of a phone that draws texts in their usual size. */
  rowHeight: number;
  /** A push draws only the rows whose item says something new. */
  Row: ComponentType<{ item: Item }>;
}

interface PlaceProps<Item> {
  item: Item;
  index: number;
  count: number;
  height: number;
}

/** A row at its place: one whose item and place are as before costs a push nothing. */
const placeOf = <Item,>(Row: ComponentType<{ item: Item }>) =>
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
  }, isEqualData);

function Rows<Item extends { code: string }>({ items, rowHeight, Row }: LiveListProps<Item>) {
  const list = useRef<HTMLUListElement>(null);
  const [from, to] = useNearRows(list, rowHeight);
  const Place = useMemo(() => placeOf(Row), [Row]);
  /** The same security may stand in several lines. */
  const lines = new Map<string, number>();
  const keyOf = ({ code }: Item) => {
    const line = lines.get(code) ?? 0;
    lines.set(code, line + 1);
    return `${code} ${line}`;
  };
  return (
    <ul ref={list} className="market-live-list" style={{ height: items.length * rowHeight }}>
      {items.slice(from, to).map((item, place) => (
        <Place key={keyOf(item)} item={item} index={from + place} count={items.length} height={rowHeight} />
      ))}
    </ul>
  );
}

/** A long list of moving rows in whichever box scrolls: only those near the view exist. */
export function LiveList<Item extends { code: string }>({ rowHeight, ...list }: LiveListProps<Item>) {
  const scale = useTextScale();
  return <Rows key={scale} {...list} rowHeight={rowHeight * scale} />;
}
