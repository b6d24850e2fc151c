import { useVirtualizer } from '@tanstack/react-virtual';
import { type ReactNode, useRef } from 'react';

/** Up to here all rows are drawn. */
const MAX_PLAIN_ROWS = 50;

interface ReportRowsProps<Row> {
  rows: Row[];
  /** In pixels. */
  rowHeight: number;
  className: string;
  /** Of the box in which a long list scrolls. */
  scrollerClassName: string;
  children: (row: Row, position: string) => ReactNode;
}

/** Counted from "01". */
const positionOf = (index: number) => String(index + 1).padStart(2, '0');

function VirtualRows<Row>({ rows, rowHeight, scrollerClassName, children }: ReportRowsProps<Row>) {
  const scroller = useRef<HTMLDivElement>(null);
  // Meant for React's compiler, which we don't use.
  const list = useVirtualizer({
    count: rows.length,
    getScrollElement: () => scroller.current,
    estimateSize: () => rowHeight,
    overscan: 5,
  });
  const items = list.getVirtualItems();
  return (
    <div ref={scroller} className={scrollerClassName}>
      <div style={{ height: list.getTotalSize() }}>
        <div style={{ transform: `translateY(${items[0]?.start ?? 0}px)` }}>
          {items.map(({ index }) => children(rows[index], positionOf(index)))}
        </div>
      </div>
    </div>
  );
}

/** The numbered rows of a report; of a long list only those in view exist. */
export function ReportRows<Row>(props: ReportRowsProps<Row>) {
  const { rows, className, children } = props;
  if (rows.length > MAX_PLAIN_ROWS) return <VirtualRows {...props} />;
  return <div className={className}>{rows.map((row, index) => children(row, positionOf(index)))}</div>;
}
