import { decodeText } from '../../drumo/frames/decodeText';
import { isSameBytes } from '../../drumo/frames/isSameBytes';
import type { SerializedField } from '../../drumo/SerializedTableFrame';
import type { RecordShape } from './RecordShape';

/** The records of a table, in a buffer that may go on behind them. */
export interface TableRecords {
  dataBuffer: ArrayBuffer;
  recordCount: number;
}

export interface TableChanges {
  /** Where each row's security stood in the last table; -1 when it is new. */
  places: Int32Array;
  /** The rows that are not as they were. */
  rowIndexs: Int32Array;
  /** Their records, one behind the other. The next comparison writes over them. */
  records: Uint8Array;
  /** For each of them a bit for each column, set where it changed; 32 to a number. */
  changedColumns: Uint8Array;
}

type Units = Int32Array | Uint8Array;

let records = new ArrayBuffer(0);
let columnBits = new Int32Array(0);
let changedRows = new Int32Array(0);

/** Compares by security, not by position: in a ranking most rows only move. */
export function compareTables(shape: RecordShape, last: TableRecords, table: TableRecords): TableChanges {
  const { code, Unit, width, words, columnsIn, allColumns } = shape;
  const recordSize = width * Unit.BYTES_PER_ELEMENT;
  const count = table.recordCount;
  if (records.byteLength < count * recordSize) records = new ArrayBuffer(count * recordSize);
  if (columnBits.length < count * words) columnBits = new Int32Array(count * words);
  if (changedRows.length < count) changedRows = new Int32Array(count);

  const places = code ? findPlaces(code, recordSize, last, table) : samePlaces(last, table);
  const now = new Unit(table.dataBuffer, 0, count * width);
  const then = new Unit(last.dataBuffer, 0, last.recordCount * width);
  const changed = new Unit(records, 0, count * width);
  const bits = columnBits;
  const rows = changedRows;
  let changedCount = 0;
  for (let row = 0; row < count; row += 1) {
    const start = row * width;
    const before = places[row] * width;
    const isNew = before < 0;
    const first = isNew ? width : firstDifference(now, start, then, before, width);
    if (first === width && !isNew) continue;
    for (let word = 0; word < words; word += 1) {
      let columns = isNew ? allColumns[word] : 0;
      for (let unit = first; unit < width; unit += 1) {
        // All bits are set where they differ. An "if" would cost more: nobody can guess which cells change.
        const difference = now[start + unit] ^ then[before + unit];
        columns |= columnsIn[word * width + unit] & ((difference | -difference) >> 31);
      }
      bits[changedCount * words + word] = columns;
    }
    const target = changedCount * width;
    for (let at = 0; at < width; at += 1) changed[target + at] = now[start + at];
    rows[changedCount] = row;
    changedCount += 1;
  }
  return {
    places,
    rowIndexs: rows.slice(0, changedCount),
    records: new Uint8Array(records, 0, changedCount * recordSize),
    changedColumns: new Uint8Array(bits.buffer, 0, changedCount * words * 4),
  };
}

/** `width` when there is none. Most rows are as before: this loop does nothing else, and so runs at full speed. */
function firstDifference(now: Units, start: number, then: Units, before: number, width: number): number {
  for (let unit = 0; unit < width; unit += 1) if (now[start + unit] !== then[before + unit]) return unit;
  return width;
}

const samePlaces = (last: TableRecords, table: TableRecords) =>
  Int32Array.from({ length: table.recordCount }, (_, row) => (row < last.recordCount ? row : -1));

function findPlaces(
  { dataOffset, fieldWidth }: SerializedField,
  recordSize: number,
  last: TableRecords,
  table: TableRecords,
): Int32Array {
  const now = new Uint8Array(table.dataBuffer);
  const then = new Uint8Array(last.dataBuffer);
  const places = new Int32Array(table.recordCount);
  let known: Map<string, number> | undefined;
  for (let row = 0, at = dataOffset; row < table.recordCount; row += 1, at += recordSize) {
    if (row < last.recordCount && isSameBytes(now, then, at, fieldWidth)) {
      places[row] = row;
      continue;
    }
    known ??= new Map(
      Array.from({ length: last.recordCount }, (_, place) => [
        decodeText(then, place * recordSize + dataOffset, fieldWidth),
        place,
      ]),
    );
    places[row] = known.get(decodeText(now, at, fieldWidth)) ?? -1;
  }
  return places;
}
