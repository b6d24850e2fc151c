import { readInt64AsNumber } from '../../drumo/frames/FrameReader';
import { Way, type TableLayout } from './TableLayout';

/** The records of one table in module memory. */
export interface Records {
  start: number;
  /** Bytes of all records; texts of any length follow. */
  dataSize: number;
  textSize: number;
}

/** Where a cell's long text lies; one that would reach beyond the table's texts is empty. */
export function longTextAt(
  view: DataView,
  { start, dataSize, textSize }: Records,
  cell: number,
): { start: number; length: number } {
  const offset = readInt64AsNumber(view, cell, true);
  const length = view.getInt32(cell + 8, true);
  const isInside = offset >= 0 && length >= 0 && offset + length <= textSize;
  return isInside ? { start: start + dataSize + offset, length } : { start, length: 0 };
}

/** The most bytes that the long texts of a table take when they are written. */
export function longTextBytes(view: DataView, layout: TableLayout, records: Records, count: number): number {
  let sum = 0;
  for (const { way, offset } of layout.columns)
    for (let row = 0; row < count && way === Way.longText; row += 1)
      sum += 2 * longTextAt(view, records, records.start + row * layout.recordSize + offset).length;
  return sum;
}
