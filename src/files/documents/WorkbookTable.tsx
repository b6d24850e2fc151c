import { memo, useEffect, useMemo, useState } from 'react';
import './WorkbookTable.css';

/** Drawn at once: a whole sheet would keep the page from answering for half a second. */
const ROWS_AT_ONCE = 5;
const ROWS_MEASURED = 20;
const WIDEST = 24;
/** In characters, too. */
const PADDING = 3;

/** Chinese characters are as wide as two others. */
const widthOf = (cell: string) => cell.replace(/[\u2e80-\uffff]/g, 'xx').length;

/** In characters, as the first rows need it. */
const columnWidths = (rows: readonly string[][]) =>
  (rows[0] ?? []).map(
    (_, column) =>
      PADDING +
      Math.min(WIDEST, Math.max(4, ...rows.slice(0, ROWS_MEASURED).map((row) => widthOf(row[column])))),
  );

/** Not in `ch`, which is wider where letters are bold. */
const columnWidth = (characters: number) => `${characters * 0.56}em`;

interface RowsProps {
  rows: readonly string[][];
  widths: readonly number[];
  /** Names the columns in its first row, as sheets mostly do. */
  hasHeads: boolean;
}

/** Each part is laid out by itself, so that the ones before it needn't be again: hence the widths in its first row. */
const Rows = memo(({ rows, widths, hasHeads }: RowsProps) => (
  <tbody>
    {rows.map((row, index) => (
      <tr key={index}>
        {row.map((cell, column) => {
          const width = index ? undefined : { width: columnWidth(widths[column]) };
          return hasHeads && !index ? (
            <th key={column} scope="col" style={width}>
              {cell}
            </th>
          ) : (
            <td key={column} style={width}>
              {cell}
            </td>
          );
        })}
      </tr>
    ))}
  </tbody>
));

interface WorkbookTableProps {
  rows: readonly string[][];
  /** 1 is the usual size. */
  scale?: number;
}

/** A sheet as a plain table. Its rows go in bit by bit. */
export function WorkbookTable({ rows, scale = 1 }: WorkbookTableProps) {
  const [shown, setShown] = useState({ of: rows, count: ROWS_AT_ONCE });
  const count = shown.of === rows ? shown.count : ROWS_AT_ONCE;
  const widths = useMemo(() => columnWidths(rows), [rows]);
  const parts = useMemo(
    () =>
      Array.from({ length: Math.ceil(rows.length / ROWS_AT_ONCE) }, (_, part) =>
        rows.slice(part * ROWS_AT_ONCE, (part + 1) * ROWS_AT_ONCE),
      ),
    [rows],
  );

  useEffect(() => {
    if (count >= rows.length) return undefined;
    // The browser paints and answers taps in between.
    const timer = setTimeout(() => setShown({ of: rows, count: count + ROWS_AT_ONCE }), 16);
    return () => clearTimeout(timer);
  }, [rows, count]);

  const width = widths.reduce((sum, one) => sum + one, 0);
  return (
    <table className="workbook-table" style={{ width: columnWidth(width), fontSize: `${scale * 13}px` }}>
      {parts.slice(0, Math.ceil(count / ROWS_AT_ONCE)).map((part, index) => (
        <Rows key={index} rows={part} widths={widths} hasHeads={!index} />
      ))}
    </table>
  );
}
