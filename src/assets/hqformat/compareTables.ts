import type { SerializedField } from '../drumo/SerializedTableFrame';
import type { RecordShape } from './RecordShape';

export interface TableChanges {
  /** Where each row's security stood in the last table; -1 when it is new. */
  places: Int32Array;
  /** The rows that are not as they were. */
  rowIndexs: number[];
  /** For each of them the changed columns, 32 to a number from the lowest bit on. */
  changedColumns: number[];
}

type Units = Int32Array | Uint8Array;

/** The records of a table, in a buffer that may go on behind them. */
export interface TableRecords {
  buffer: ArrayBuffer;
  count: number;
}

/** Compares by security, not by position: in a ranking most rows only move. */
export function compareTables(shape: RecordShape, last: TableRecords, table: TableRecords): TableChanges {
  const { code, Unit, width, columnCount, unitsOf } = shape;
  const places = code
    ? findPlaces(code, width * Unit.BYTES_PER_ELEMENT, last, table)
    : samePlaces(last, table);
  const rowIndexs: number[] = [];
  const changedColumns: number[] = [];
  const now = new Unit(table.buffer, 0, table.count * width);
  const then = new Unit(last.buffer, 0, last.count * width);
  for (let row = 0; row < table.count; row += 1) {
    const place = places[row];
    if (place >= 0 && isSame(now, row * width, then, place * width, width)) continue;
    rowIndexs.push(row);
    for (let column = 0; column < columnCount; column += 32)
      changedColumns.push(place < 0 ? -1 : changesIn(unitsOf, column, now, row * width, then, place * width));
  }
  return { places, rowIndexs, changedColumns };
}

function isSame(a: Units, atA: number, b: Units, atB: number, width: number): boolean {
  for (let unit = 0; unit < width; unit += 1) if (a[atA + unit] !== b[atB + unit]) return false;
  return true;
}

/** One bit for each of up to 32 columns from `first` on, set where two records differ. */
function changesIn(unitsOf: Int32Array, first: number, a: Units, atA: number, b: Units, atB: number): number {
  const end = Math.min(unitsOf.length, 3 * (first + 32));
  let changes = 0;
  for (let at = 3 * first, bit = 1; at < end; at += 3, bit <<= 1) {
    const flag = unitsOf[at + 2];
    let difference = a[atA + flag] ^ b[atB + flag];
    for (let unit = unitsOf[at]; unit < unitsOf[at + 1]; unit += 1)
      difference |= a[atA + unit] ^ b[atB + unit];
    if (difference !== 0) changes |= bit;
  }
  return changes;
}

const samePlaces = (last: TableRecords, table: TableRecords) =>
  Int32Array.from({ length: table.count }, (_, row) => (row < last.count ? row : -1));

function findPlaces(
  { dataOffset, fieldWidth }: SerializedField,
  recordSize: number,
  last: TableRecords,
  table: TableRecords,
): Int32Array {
  const now = new Uint8Array(table.buffer);
  const then = new Uint8Array(last.buffer);
  const places = new Int32Array(table.count);
  let known: Map<string, number> | undefined;
  for (let row = 0, at = dataOffset; row < table.count; row += 1, at += recordSize) {
    if (row < last.count && isSameCode(now, then, at, fieldWidth)) {
      places[row] = row;
      continue;
    }
    known ??= new Map(
      Array.from({ length: last.count }, (_, place) => [
        codeAt(then, place * recordSize + dataOffset, fieldWidth),
        place,
      ]),
    );
    places[row] = known.get(codeAt(now, at, fieldWidth)) ?? -1;
  }
  return places;
}

/** Not done by `isSame`, which stays quick by always seeing the same kind of array. */
function isSameCode(a: Uint8Array, b: Uint8Array, at: number, length: number): boolean {
  for (let index = at; index < at + length; index += 1) if (a[index] !== b[index]) return false;
  return true;
}

/** Codes are plain ASCII. */
const codeAt = (bytes: Uint8Array, at: number, length: number) =>
  String.fromCharCode(...bytes.subarray(at, at + length));
