import { useVirtualizer } from '@tanstack/react-virtual';
import { type CSSProperties, type ReactNode, useLayoutEffect, useRef } from 'react';
import { useTranslation } from 'react-i18next';
import './DynamicVirtualTable.css';

interface TableColumn<Row> {
  title?: ReactNode;
  name?: string;
  /** Field of the row that is shown. */
  dataIndex?: string;
  key?: string;
  /** Least width in pixels. */
  width?: number;
  align?: 'left' | 'center' | 'right';
  render?: (value: unknown, row: Row, index: number) => ReactNode;
}

interface DynamicVirtualTableProps<Row> {
  data?: Row[];
  columns?: TableColumn<Row>[];
  /** Of rows that haven't been measured, and of all rows without `dynamicRowHeight`. */
  estimatedRowHeight?: number;
  estimatedHeaderHeight?: number;
  height?: number | string;
  /** Without it the table fills its container. */
  width?: number;
  /** Rows drawn beyond those in view, on each side. */
  overscanRowCount?: number;
  dynamicRowHeight?: boolean;
  rowClassName?: string | ((row: { index: number; data: Row }) => string);
  rowStyle?: CSSProperties;
  headerClassName?: string;
  headerStyle?: CSSProperties;
  onRowClick?: (row: { index: number; rowData: Row }) => void;
  onRowDoubleClick?: (row: { index: number; rowData: Row }) => void;
  /** With it an empty table keeps its header. */
  noRowsRenderer?: unknown;
}

const COLUMN_WIDTH = 200;
/** One list for all: a new one at each drawing would be measured each time. */
const NO_ROWS: never[] = [];

const widthOf = ({ width = COLUMN_WIDTH }: { width?: number }) => width;

/** Columns share what is left of the width; when there isn't enough, the table scrolls sideways. */
const cellStyle = ({ width, align }: { width?: number; align?: string }): CSSProperties => ({
  flex: `1 0 ${widthOf({ width })}px`,
  textAlign: align === 'center' || align === 'right' ? align : 'left',
});

function NoRows() {
  const { t } = useTranslation();
  return (
    <div className="dynamic-virtual-table-no-rows">
      <svg viewBox="0 0 48 48" aria-hidden="true" focusable="false">
        <path d="M28 6H13a3 3 0 0 0-3 3v30a3 3 0 0 0 3 3h22a3 3 0 0 0 3-3V16ZM28 6v10h10M17 25h14M17 32h9" />
      </svg>
      {t('no_data')}
    </div>
  );
}

/** A table of any length: only the rows in view exist, each as high as its texts need. */
export function DynamicVirtualTable<Row extends Record<string, unknown>>({
  data = NO_ROWS,
  columns = [],
  estimatedRowHeight = 50,
  estimatedHeaderHeight = 50,
  height = '60vh',
  width,
  overscanRowCount = 10,
  dynamicRowHeight = true,
  rowClassName = '',
  rowStyle,
  headerClassName = '',
  headerStyle,
  onRowClick,
  onRowDoubleClick,
  noRowsRenderer,
}: DynamicVirtualTableProps<Row>) {
  const scroller = useRef<HTMLDivElement>(null);
  // Meant for React's compiler, which we don't use.
  const rows = useVirtualizer({
    count: data.length,
    getScrollElement: () => scroller.current,
    estimateSize: () => estimatedRowHeight,
    overscan: overscanRowCount,
    // The header stands above the rows and scrolls with them.
    paddingStart: estimatedHeaderHeight,
  });
  // Heights belong to the texts that they were measured with.
  useLayoutEffect(() => rows.measure(), [rows, data]);

  const minWidth = columns.reduce((sum, column) => sum + widthOf(column), 0);
  const classOf = (index: number) =>
    typeof rowClassName === 'function' ? rowClassName({ index, data: data[index] }) : rowClassName;
  const isEmpty = !data.length && !noRowsRenderer;
  const [first] = rows.getVirtualItems();

  return (
    <div ref={scroller} className="dynamic-virtual-table-container" style={{ width, height }}>
      {isEmpty ? (
        <NoRows />
      ) : (
        <div role="table" style={{ minWidth, height: rows.getTotalSize() }}>
          <div
            role="row"
            className={`dynamic-virtual-table__header ${headerClassName}`}
            style={{ minHeight: estimatedHeaderHeight, ...headerStyle }}
          >
            {columns.map((column, at) => (
              <div key={at} role="columnheader" style={{ ...cellStyle(column), ...headerStyle }}>
                {column.title || column.name}
              </div>
            ))}
          </div>
          <div style={{ transform: `translateY(${(first?.start ?? 0) - estimatedHeaderHeight}px)` }}>
            {rows.getVirtualItems().map(({ index, key }) => (
              <div
                key={key}
                ref={dynamicRowHeight ? rows.measureElement : undefined}
                data-index={index}
                role="row"
                className={`dynamic-virtual-table__row ${classOf(index)}`}
                style={{ height: dynamicRowHeight ? undefined : estimatedRowHeight, ...rowStyle }}
                onClick={() => onRowClick?.({ index, rowData: data[index] })}
                onDoubleClick={() => onRowDoubleClick?.({ index, rowData: data[index] })}
              >
                {columns.map((column, at) => {
                  const value = data[index][column.dataIndex ?? column.key ?? ''];
                  return (
                    <div key={at} role="cell" style={cellStyle(column)}>
                      {column.render ? column.render(value, data[index], index) : (value as ReactNode)}
                    </div>
                  );
                })}
              </div>
            ))}
          </div>
        </div>
      )}
    </div>
  );
}
