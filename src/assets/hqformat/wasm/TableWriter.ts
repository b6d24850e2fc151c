import { FieldType } from '../../drumo/fieldType';
import { decodeText } from '../../drumo/frames/decodeText';
import { readInt64 } from '../../drumo/frames/FrameReader';
import { LtcTime } from '../../drumo/frames/LtcTime';
import { DOUBLE, HAS_ORIGINAL, HEAD, INT64 } from '../table/CellReader';
import { ValueType } from '../FormattedCell';
import { lowestBit } from '../table/readFormattedRows';
import type { FormatRules } from './FormatRules';
import { longTextAt, type Records } from './Records';
import { MOST_DECIMALS, Way, type Column, type TableLayout } from './TableLayout';
import { writeAscii, writeFixed, writePrice } from './writeNumber';

const HIGH = 4294967296;
const PRICE_UNIT = 100_000_000;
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
  /** The one that was read last, for `writeNumber`. */
  private readonly number = new Float64Array(1);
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

  writeRow(row: number): void {
    this.beginRow(row);
    for (const column of this.layout.columns) this.writeCell(column);
  }

  /** Writes the cells that are made from changed columns, behind a bit for each column. */
  writeChanges(row: number): void {
    this.beginRow(row);
    const { view } = this;
    const { columns, sources, words } = this.layout;
    const changes = this.records.start + this.records.dataSize + 4 * words * row;
    const written = this.at;
    this.at += 4 * words;
    this.bytes.copyWithin(written, changes, changes + 4 * words);
    for (const { column, users } of sources) {
      if ((view.getInt32(changes + 4 * (column >> 5), true) & (1 << (column & 31))) === 0) continue;
      for (let word = 0; word < words; word += 1)
        view.setInt32(written + 4 * word, view.getInt32(written + 4 * word, true) | users[word], true);
    }
    for (let word = 0; word < words; word += 1)
      for (let left = view.getInt32(written + 4 * word, true); left !== 0; left &= left - 1)
        this.writeCell(columns[32 * word + lowestBit(left)]);
  }

  private beginRow(row: number): void {
    this.record = this.records.start + row * this.layout.recordSize;
    this.decimals = UNREAD;
  }

  private writeCell(column: Column): void {
    const flag = this.flagOf(column);
    if (flag !== 0) {
      this.writeHead(ValueType.STRING, flag, 0, 0);
      return;
    }
    const cell = this.record + column.offset;
    switch (column.way) {
      case Way.text:
        this.writeText(column, cell, column.width);
        return;
      case Way.character:
        if (globalThis.IS_LATER_BUILD) {
          // Written out behind the place of the cell's text, from where it is copied.
          const start = this.at + 2 * HEAD;
          this.writeText(column, start, writeCharacter(this.bytes, start, this.bytes[cell]));
        }
        return;
      case Way.longText: {
        const { start, length } = longTextAt(this.view, this.records, cell);
        this.writeText(column, start, length);
        return;
      }
      case Way.price: {
        const decimals = this.priceDecimals(column);
        this.readInt64(cell);
        this.finishNumberText(column, writePrice(this.bytes, this.at + HEAD, this.number, decimals));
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
    const { way, format, valueType } = column;
    // First, since it reads a number too.
    const decimals = way === Way.formatted ? (format?.decimals ?? this.priceDecimals(column)) : 0;
    const flags = way === Way.number ? this.directionOf(column) : 0;
    this.readNumber(column);
    const value = this.number[0];
    if (!Number.isFinite(value)) {
      this.writeHead(ValueType.STRING, INVALID_BIT, 0, 0);
    } else if (way === Way.formatted) {
      this.finishNumberText(column, writeFixed(this.bytes, this.at + HEAD, this.number, decimals));
    } else if (way === Way.plain) {
      this.finishNumberText(column, writeAscii(this.bytes, this.at + HEAD, String(value)));
    } else if (way === Way.number || value < 0) {
      this.writeHead(ValueType.NUMBER, flags, 0, 0);
      this.view.setFloat64(this.at - 8, value, true);
    } else {
      const time = valueType === ValueType.UTCTIME_S ? Math.floor(value / 1000) : value;
      this.writeHead(valueType, 0, time % HIGH, Math.floor(time / HIGH));
    }
  }

  /** The text stands already where it belongs; its head and the original value are still missing. */
  private finishNumberText(column: Column, end: number): void {
    const length = end - this.at - HEAD;
    const flags = this.directionOf(column);
    if (!column.needsOriginal) {
      this.writeHead(ValueType.STRING, flags, length, 0);
      this.at = end;
      return;
    }
    const isInt64 = column.fieldType === FieldType.kLong || column.fieldType === FieldType.kLTCTime;
    this.writeHead(ValueType.STRING, flags | HAS_ORIGINAL, length, isInt64 ? INT64 : DOUBLE);
    if (isInt64) {
      const cell = this.record + column.offset;
      this.bytes.copyWithin(end, cell, cell + 8);
    } else {
      this.readNumber(column);
      this.view.setFloat64(end, this.number[0], true);
    }
    this.at = end + 8;
  }

  private writeText({ needsOriginal }: Column, from: number, most: number): void {
    const length = this.textLength(from, most);
    const hasOriginal = needsOriginal && length > 0;
    this.writeHead(ValueType.STRING, hasOriginal ? HAS_ORIGINAL : 0, length, hasOriginal ? length : 0);
    for (let copies = hasOriginal ? 2 : 1; copies > 0; copies -= 1) {
      this.bytes.copyWithin(this.at, from, from + length);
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
    let sign = this.number[0];
    if (direction !== 'own' && direction.compares) {
      this.readNumber(column);
      sign = this.number[0] - sign;
    }
    return sign > 0 ? RISING : sign < 0 ? FALLING : 0;
  }

  /** Into `this.number`. */
  private readNumber({ offset, fieldType, isLocalTime }: Column): void {
    const { view } = this;
    const at = this.record + offset;
    switch (fieldType) {
      case FieldType.kDouble:
        this.number[0] = view.getFloat64(at, true);
        return;
      case FieldType.KPrice64:
        this.readInt64(at);
        this.number[0] /= PRICE_UNIT;
        return;
      case FieldType.kLong:
        this.readInt64(at);
        return;
      case FieldType.kInt:
        this.number[0] = view.getInt32(at, true);
        return;
      case FieldType.kFloat:
        this.number[0] = view.getFloat32(at, true);
        return;
      case FieldType.kshort:
        this.number[0] = view.getInt16(at, true);
        return;
      case FieldType.kChar:
        this.number[0] = view.getInt8(at);
        return;
      case FieldType.kLTCTime:
        this.readTime(at, isLocalTime);
        return;
      default:
        this.number[0] = NaN;
    }
  }

  private readInt64(at: number): void {
    this.number[0] = this.view.getInt32(at + 4, true) * HIGH + this.view.getUint32(at, true);
  }

  /** Milliseconds of the wall clock; the code with all bits set stands for no time. */
  private readTime(at: number, isLocal: boolean): void {
    const low = this.view.getUint32(at, true);
    const high = this.view.getUint32(at + 4, true);
    if (isLocal) {
      const time = new LtcTime(readInt64(this.view, at, true));
      this.number[0] = Number(time.getLocalEpochInMilliseconds());
    } else {
      this.number[0] = (high & 0x7fff) * HIGH + low;
      if ((high & 0x8000) !== 0) this.number[0] *= -1;
    }
    if (low === 0xffffffff && high === 0xffffffff) this.number[0] = NaN;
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
    if (!mpm || this.flagOf(mpm) !== 0) return undefined;
    if (!isText(mpm)) {
      this.readNumber(mpm);
      return decimalsOfStep(this.number[0]);
    }
    const { start, length } = this.placeOf(mpm);
    if (length === 0) return undefined;
    let point = 0;
    while (point < length && this.bytes[start + point] !== POINT) point += 1;
    return Math.min(MOST_DECIMALS, Math.max(0, length - point - 1));
  }

  private textAt(column: Column | undefined): string {
    if (!column || !isText(column) || this.flagOf(column) !== 0) return '';
    const { start, length } = this.placeOf(column);
    return decodeText(this.bytes, start, length);
  }

  /** Where the text of this row lies. */
  private placeOf({ way, offset, width }: Column): { start: number; length: number } {
    const cell = this.record + offset;
    const { start, length } =
      way === Way.longText ? longTextAt(this.view, this.records, cell) : { start: cell, length: width };
    return { start, length: this.textLength(start, length) };
  }
}

const isText = ({ way }: Column) => way === Way.text || way === Way.longText;

/** 0.01 gives 2, also where it is off by a hair. */
function decimalsOfStep(step: number): number | undefined {
  let units = Math.round(step * PRICE_UNIT);
  if (!(units > 0)) return undefined;
  let decimals = MOST_DECIMALS;
  for (; decimals > 0 && units % 10 === 0; decimals -= 1) units /= 10;
  return decimals;
}

/** One of the first 255 characters in UTF-8, where those above 127 take two bytes; returns how many. */
function writeCharacter(bytes: Uint8Array, at: number, code: number): number {
  if (code < 128) {
    bytes[at] = code;
    return 1;
  }
  bytes[at] = 0xc0 | (code >> 6);
  bytes[at + 1] = 0x80 | (code & 63);
  return 2;
}
