import { FieldType } from '../../drumo/fieldType';
import { decodeText, readInt64, readInt64AsNumber } from '../../drumo/frames/FrameReader';
import { LtcTime } from '../../drumo/frames/LtcTime';
import { DOUBLE, HAS_ORIGINAL, HEAD, INT64 } from '../readCell';
import { ValueType } from '../FormattedCell';
import type { FormatRules } from './FormatRules';
import { longTextAt, type Records } from './Records';
import { Way, type Column, type TableLayout } from './TableLayout';
import { number, writeAscii, writeFixed, writePrice } from './writeNumber';

const HIGH = 4294967296;
const PRICE_UNIT = 100_000_000;
const MOST_DECIMALS = 8;
const POINT = 46;
const UNREAD = -1;
const UNKNOWN = -2;

/** Both bits of a pair in a cell's flag byte say that there is no value, or that the user may not see it. */
const INVALID = 3;
const NO_ACCESS = 12;

/** Bits of a written cell. */
const RISING = 1;
const FALLING = 2;
const NO_ACCESS_BIT = 16;
const INVALID_BIT = 32;

/** Writes cells straight from the records: no cell becomes an object or a text on the way. */
export class TableWriter {
  private record = 0;
  /** Of the prices in this row. */
  private decimals = UNREAD;

  constructor(
    private readonly bytes: Uint8Array,
    private readonly view: DataView,
    private readonly layout: TableLayout,
    private readonly records: Records,
    private readonly rules: FormatRules | undefined,
    /** Where the next cell goes. */
    public at: number,
  ) {}

  /**
   * `changed` holds the changed columns of this row from `from` on: then only cells that are made from them are written,
   * behind a bit for each column.
   */
  writeRow(row: number, changed: Int32Array | undefined, from: number): void {
    const { columns, recordSize, sources, words } = this.layout;
    this.record = this.records.start + row * recordSize;
    this.decimals = UNREAD;
    if (changed === undefined) {
      for (let column = 0; column < columns.length; column += 1) this.writeCell(columns[column]);
      return;
    }
    const mask = this.at;
    this.at += 4 * words;
    for (let word = 0; word < words; word += 1) {
      let written = 0;
      for (let column = 32 * word; column < Math.min(columns.length, 32 * word + 32); column += 1) {
        let touched = 0;
        for (let part = 0; part < words; part += 1)
          touched |= sources[column * words + part] & changed[from + part];
        if (touched === 0) continue;
        written |= 1 << (column & 31);
        this.writeCell(columns[column]);
      }
      this.view.setInt32(mask + 4 * word, written, true);
    }
  }

  private writeCell(column: Column): void {
    const flag = this.flagOf(column);
    if (flag !== 0) {
      this.writeHead(ValueType.STRING, flag, 0, 0);
      return;
    }
    switch (column.way) {
      case Way.text:
        this.writeText(column, this.record + column.offset, column.width);
        return;
      case Way.longText: {
        const { start, length } = longTextAt(this.view, this.records, this.record + column.offset);
        this.writeText(column, start, length);
        return;
      }
      case Way.empty:
        this.writeHead(ValueType.STRING, 0, 0, 0);
        return;
      default:
        this.writeNumber(column);
    }
  }

  private writeNumber(column: Column): void {
    const flags = this.directionOf(column);
    this.readNumber(column);
    const value = number[0];
    if (!Number.isFinite(value)) {
      this.writeHead(ValueType.STRING, INVALID_BIT, 0, 0);
      return;
    }
    if (column.way === Way.number || (column.way === Way.time && value < 0)) {
      this.writeHead(ValueType.NUMBER, flags, 0, 0);
      this.view.setFloat64(this.at - 8, value, true);
    } else if (column.way === Way.time) {
      const { valueType } = column;
      const time = valueType === ValueType.UTCTIME_S ? Math.floor(value / 1000) : value;
      this.writeHead(valueType, flags, time % HIGH, Math.floor(time / HIGH));
    } else {
      this.writeNumberText(column, flags);
    }
  }

  private writeNumberText(column: Column, flags: number): void {
    const { format } = column;
    const start = this.at + HEAD;
    let end: number;
    if (!format) end = writeAscii(this.bytes, start, String(number[0]));
    else if (format.decimals !== undefined) end = writeFixed(this.bytes, start, format.decimals);
    else if (column.fieldType === FieldType.KPrice64) {
      number[0] = readInt64AsNumber(this.view, this.record + column.offset, true);
      end = writePrice(this.bytes, start, this.priceDecimals(column));
    } else end = writeFixed(this.bytes, start, this.priceDecimals(column));

    if (!column.needsOriginal) {
      this.writeHead(ValueType.STRING, flags, end - start, 0);
      this.at = end;
      return;
    }
    const isInt64 = column.fieldType === FieldType.kLong || column.fieldType === FieldType.kLTCTime;
    this.writeHead(ValueType.STRING, flags | HAS_ORIGINAL, end - start, isInt64 ? INT64 : DOUBLE);
    if (isInt64) {
      const cell = this.record + column.offset;
      this.bytes.copyWithin(end, cell, cell + 8);
    } else {
      this.readNumber(column);
      this.view.setFloat64(end, number[0], true);
    }
    this.at = end + 8;
  }

  private writeText({ needsOriginal }: Column, from: number, most: number): void {
    const length = this.textLength(from, most);
    const hasOriginal = needsOriginal && length > 0;
    this.writeHead(ValueType.STRING, hasOriginal ? HAS_ORIGINAL : 0, length, hasOriginal ? length : 0);
    for (let copies = hasOriginal ? 2 : 1; copies > 0; copies -= 1) {
      for (let index = 0; index < length; index += 1) this.bytes[this.at + index] = this.bytes[from + index];
      this.at += length;
    }
  }

  /** Texts end at the first NUL. */
  private textLength(from: number, most: number): number {
    let length = 0;
    while (length < most && this.bytes[from + length] !== 0) length += 1;
    return length;
  }

  private writeHead(valueType: number, flags: number, low: number, high: number): void {
    const { view, at } = this;
    view.setUint32(at, valueType, true);
    view.setUint32(at + 4, flags, true);
    view.setUint32(at + 8, low, true);
    view.setUint32(at + 12, high, true);
    this.at = at + HEAD;
  }

  private flagOf({ flagOffset }: Column): number {
    const flag = flagOffset < 0 ? 0 : this.bytes[this.record + flagOffset];
    if (flag === 0) return 0;
    return (
      ((flag & INVALID) === INVALID ? INVALID_BIT : 0) |
      ((flag & NO_ACCESS) === NO_ACCESS ? NO_ACCESS_BIT : 0)
    );
  }

  private directionOf(column: Column): number {
    const { direction } = column;
    if (direction === null) return 0;
    const reference = direction === 'own' ? column : direction.column;
    if (this.flagOf(reference) !== 0) return 0;
    this.readNumber(reference);
    let sign = number[0];
    if (direction !== 'own' && direction.compares) {
      this.readNumber(column);
      sign = number[0] - sign;
    }
    return sign > 0 ? RISING : sign < 0 ? FALLING : 0;
  }

  /** Into `number`. */
  private readNumber({ offset, fieldType, isLocalTime }: Column): void {
    const { view } = this;
    const at = this.record + offset;
    switch (fieldType) {
      case FieldType.kDouble:
        number[0] = view.getFloat64(at, true);
        return;
      case FieldType.KPrice64:
        number[0] = readInt64AsNumber(view, at, true) / PRICE_UNIT;
        return;
      case FieldType.kLong:
        number[0] = readInt64AsNumber(view, at, true);
        return;
      case FieldType.kInt:
        number[0] = view.getInt32(at, true);
        return;
      case FieldType.kFloat:
        number[0] = view.getFloat32(at, true);
        return;
      case FieldType.kshort:
        number[0] = view.getInt16(at, true);
        return;
      case FieldType.kChar:
        number[0] = view.getInt8(at);
        return;
      case FieldType.kLTCTime:
        number[0] = this.timeAt(at, isLocalTime);
        return;
      default:
        number[0] = NaN;
    }
  }

  /** Milliseconds of the wall clock; the code with all bits set stands for no time. */
  private timeAt(at: number, isLocal: boolean): number {
    const low = this.view.getUint32(at, true);
    const high = this.view.getUint32(at + 4, true);
    if (low === 0xffffffff && high === 0xffffffff) return NaN;
    if (isLocal) return Number(new LtcTime(readInt64(this.view, at, true)).getLocalEpochInMilliseconds());
    const size = (high & 0x7fff) * HIGH + low;
    return (high & 0x8000) === 0 ? size : -size;
  }

  /** A security's smallest step, such as 0.01, tells how many decimals its prices have; else its type does. */
  private priceDecimals({ decimals }: Column): number {
    if (this.decimals === UNREAD) {
      const { zoltcode, catalog } = this.layout;
      this.decimals =
        this.stepDecimals() ??
        this.rules?.priceDecimalsOf({ zoltcode: this.textAt(zoltcode), catalog: this.textAt(catalog) }) ??
        UNKNOWN;
    }
    return this.decimals === UNKNOWN ? decimals : this.decimals;
  }

  private stepDecimals(): number | undefined {
    const { mpm } = this.layout;
    if (!mpm || mpm.way !== Way.text || this.flagOf(mpm) !== 0) return undefined;
    const start = this.record + mpm.offset;
    const length = this.textLength(start, mpm.width);
    if (length === 0) return undefined;
    let point = 0;
    while (point < length && this.bytes[start + point] !== POINT) point += 1;
    return Math.min(MOST_DECIMALS, Math.max(0, length - point - 1));
  }

  private textAt(column: Column | undefined): string {
    if (!column || column.way !== Way.text || this.flagOf(column) !== 0) return '';
    return decodeText(this.bytes, this.record + column.offset, column.width);
  }
}

/** The most bytes that these rows can take. */
export function mostBytes(view: DataView, layout: TableLayout, records: Records, rows: number[]): number {
  const { columns, recordSize, words } = layout;
  const perRow = columns.reduce((sum, { way, width, decimals }) => {
    const text = way === Way.text ? 2 * width : 32 + Math.max(MOST_DECIMALS, decimals);
    return sum + HEAD + text;
  }, 4 * words);
  const longTexts = columns.filter(({ way }) => way === Way.longText);
  if (longTexts.length === 0) return rows.length * perRow;
  return rows.reduce((sum, row) => {
    const record = records.start + row * recordSize;
    const lengths = longTexts.map(({ offset }) => longTextAt(view, records, record + offset).length);
    return lengths.reduce((all, length) => all + 2 * length, sum + perRow);
  }, 0);
}
