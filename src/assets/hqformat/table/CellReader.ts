import { decodeExactText } from '../../drumo/frames/decodeText';
import { readInt64 } from '../../drumo/frames/FrameReader';
import { ValueType, type FormattedCell } from '../FormattedCell';

// A cell as the formatting module writes it: a head of 16 bytes, and behind it the text and the original value.

export const HEAD = 16;
const HIGH = 4294967296;

export const HAS_ORIGINAL = 64;
/** Lengths that stand for an original value which is no text. */
export const DOUBLE = 0xffffffff;
export const INT64 = 0xfffffffe;

const DIRECTIONS = [0, 1, -1, 0];

/** Reads what the formatting module wrote, one cell after the other. */
export class CellReader {
  private readonly view: DataView;
  private readonly bytes: Uint8Array;
  private at = 0;

  constructor(output: ArrayBuffer) {
    this.view = new DataView(output);
    this.bytes = new Uint8Array(output);
  }

  readWord(): number {
    this.at += 4;
    return this.view.getInt32(this.at - 4, true);
  }

  readCell(): FormattedCell {
    const { view, bytes, at } = this;
    const valueType = view.getUint32(at, true);
    const flags = bytes[at + 4];
    this.at = at + HEAD;
    let value: string | number;
    if (valueType === ValueType.NUMBER) value = view.getFloat64(at + 8, true);
    else if (valueType === ValueType.UTCTIME_MS || valueType === ValueType.UTCTIME_S)
      value = view.getUint32(at + 8, true) + view.getUint32(at + 12, true) * HIGH;
    else value = this.readText(view.getUint32(at + 8, true));
    const cell: FormattedCell = {
      value,
      updown: DIRECTIONS[flags & 3],
      tickupdown: DIRECTIONS[(flags >> 2) & 3],
      valueType,
      invalid: (flags >> 5) & 1,
      noaccess: (flags >> 4) & 1,
    };
    if (valueType === ValueType.STRING && (flags & HAS_ORIGINAL) !== 0) {
      const original = this.readOriginal(view.getUint32(at + 12, true));
      if (original !== undefined) cell.originalValue = original;
    }
    return cell;
  }

  private readText(length: number): string {
    this.at += length;
    return decodeExactText(this.bytes, this.at - length, length);
  }

  private readOriginal(length: number) {
    if (length !== DOUBLE && length !== INT64) return length > 0 ? this.readText(length) : undefined;
    this.at += 8;
    return length === DOUBLE
      ? this.view.getFloat64(this.at - 8, true)
      : readInt64(this.view, this.at - 8, true);
  }
}
