import { readInt64AsNumber } from '../../drumo/frames/FrameReader';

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
