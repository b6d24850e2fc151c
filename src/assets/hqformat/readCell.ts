import { decodeText, readInt64 } from '../drumo/frames/FrameReader';
import { ValueType, type FormattedCell } from './FormattedCell';

// A cell as the formatting module writes it: a head of 16 bytes, and behind it the text and the original value.

export const HEAD = 16;
const HIGH = 4294967296;

export const HAS_ORIGINAL = 64;
/** Lengths that stand for an original value which is no text. */
export const DOUBLE = 0xffffffff;
export const INT64 = 0xfffffffe;

const DIRECTIONS = [0, 1, -1, 0];

/** Thousands are read at a time, so the position is handed in and out instead of being kept in a reader. */
export function readCell(view: DataView, bytes: Uint8Array, at: number): FormattedCell {
  const valueType = view.getUint32(at, true);
  const flags = bytes[at + 4];
  const low = view.getUint32(at + 8, true);
  let value: string | number;
  if (valueType === ValueType.NUMBER) value = view.getFloat64(at + 8, true);
  else if (isTime(valueType)) value = low + view.getUint32(at + 12, true) * HIGH;
  else value = decodeText(bytes, at + HEAD, low);
  const cell: FormattedCell = {
    value,
    updown: DIRECTIONS[flags & 3],
    tickupdown: DIRECTIONS[(flags >> 2) & 3],
    valueType,
    invalid: (flags >> 5) & 1,
    noaccess: (flags >> 4) & 1,
  };
  if (valueType === ValueType.STRING && (flags & HAS_ORIGINAL) !== 0) {
    const original = readOriginal(view, bytes, at + HEAD + low, view.getUint32(at + 12, true));
    if (original !== undefined) cell.originalValue = original;
  }
  return cell;
}

/** Where the next cell begins. */
export function endOfCell(view: DataView, at: number): number {
  const valueType = view.getUint32(at, true);
  if (valueType === ValueType.NUMBER || isTime(valueType)) return at + HEAD;
  const end = at + HEAD + view.getUint32(at + 8, true);
  if (valueType !== ValueType.STRING || (view.getUint8(at + 4) & HAS_ORIGINAL) === 0) return end;
  const length = view.getUint32(at + 12, true);
  return end + (length === DOUBLE || length === INT64 ? 8 : length);
}

const isTime = (valueType: number) => valueType === ValueType.UTCTIME_MS || valueType === ValueType.UTCTIME_S;

function readOriginal(view: DataView, bytes: Uint8Array, at: number, length: number) {
  if (length === DOUBLE) return view.getFloat64(at, true);
  if (length === INT64) return readInt64(view, at, true);
  return length > 0 ? decodeText(bytes, at, length) : undefined;
}
