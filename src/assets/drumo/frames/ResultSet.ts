import { FieldType } from '../fieldType';
import type { SerializedField, SerializedMeta, SerializedResultSet } from '../SerializedTableFrame';
import { decodeCharacter, decodeText } from './decodeText';
import { readInt64, readInt64AsNumber } from './FrameReader';
import { LtcTime } from './LtcTime';
import { noteEmptyTable, noteMissingColumn } from './noteEmptyRead';
import { ThumbNail } from './ThumbNail';

const PRICE_UNIT = 100_000_000;

type CellValue = string | number | bigint | ThumbNail | null;

/**
 * A cursor over a table's packed records, for whoever needs single cells. Pages read whole columns from the
 * buffer themselves; nothing here runs on the way of a push.
 */
export class ResultSet {
  /** Counted from 1; -1 before the first move. */
  curRow = -1;
  private curPos = -1;
  private readonly view: DataView;
  private readonly bytes: Uint8Array;

  constructor(
    readonly meta: SerializedMeta,
    readonly table: SerializedResultSet,
    readonly dict?: Map<number, string>,
  ) {
    this.view = new DataView(table.dataBuffer);
    this.bytes = new Uint8Array(table.dataBuffer);
  }

  first(): boolean {
    if (globalThis.IS_LATER_BUILD && this.table.recordCount === 0) noteEmptyTable();
    return this.seek(1);
  }

  next(): boolean {
    return this.seek(this.curRow < 0 ? 1 : this.curRow + 1);
  }

  seek(row: number): boolean {
    if (row < 1 || row > this.table.recordCount) return false;
    this.curRow = row;
    this.curPos = (row - 1) * this.table.recordSize;
    return true;
  }

  getColumnIndex(name: string): number {
    const wanted = name.toLowerCase();
    return this.meta.fields.findIndex((field) => field.name.toLowerCase() === wanted);
  }

  getChar(column: number): number {
    return this.cell(column, 0, (at) => this.view.getInt8(at));
  }

  getFixedChar(column: number): string {
    return decodeCharacter(this.getChar(column));
  }

  getShort(column: number): number {
    return this.cell(column, 0, (at) => this.view.getInt16(at, true));
  }

  getInt(column: number): number {
    return this.cell(column, 0, (at) => this.view.getInt32(at, true));
  }

  getLong(column: number): bigint {
    return this.cell(column, 0n, (at) => readInt64(this.view, at, true));
  }

  getPrice64(column: number): number {
    return this.cell(column, 0, (at) => readInt64AsNumber(this.view, at, true) / PRICE_UNIT);
  }

  getDouble(column: number): number {
    return this.cell(column, 0, (at) => this.view.getFloat64(at, true));
  }

  getFloat(column: number): number {
    return this.cell(column, 0, (at) => this.view.getFloat32(at, true));
  }

  getString(column: number): string {
    return this.cell(column, '', (at, { fieldWidth }) => decodeText(this.bytes, at, fieldWidth));
  }

  getVString(column: number): string {
    return this.cell(column, '', (at) => {
      const offset = readInt64AsNumber(this.view, at, true);
      const length = this.view.getInt32(at + 8, true);
      const { dataSize, vDataSize } = this.table;
      if (offset < 0 || length < 0 || offset + length > vDataSize) return '';
      return decodeText(this.bytes, dataSize + offset, length);
    });
  }

  getDict(column: number): string {
    return this.cell(column, '', (at, { fieldWidth }) => {
      if (fieldWidth !== 4 && fieldWidth !== 8) return '';
      const key = fieldWidth === 4 ? this.view.getInt32(at, true) : readInt64AsNumber(this.view, at, true);
      return this.dict?.get(key) ?? '';
    });
  }

  getThumbNail(column: number): ThumbNail | null {
    if (globalThis.IS_LATER_BUILD && !this.meta.fields[column])
      noteMissingColumn(column, this.meta.fields.length, this.curPos);
    return this.cell<ThumbNail | null>(column, null, (at, { fieldEx }) =>
      ThumbNail.read(this.view, at, fieldEx),
    );
  }

  getUtcTime(column: number): number {
    return Number(new LtcTime(this.getLong(column)).getUtcEpochInMilliseconds());
  }

  toUtcTimeString(column: number): string {
    return new LtcTime(this.getLong(column)).toUtcTimeString();
  }

  toLtcLocalTimeString(column: number): string {
    return new LtcTime(this.getLong(column)).toLtcLocalTimeString();
  }

  getFlag(column: number): number {
    const field = this.meta.fields[column];
    const flag = (field && this.curPos >= 0 && this.bytes[this.curPos + field.cellFlagOffset]) || 0;
    return flag > 127 ? flag - 256 : flag;
  }

  toJsonObject(): { headers: string[]; rows: CellValue[][] } {
    const { fields } = this.meta;
    const rows = Array.from({ length: this.table.recordCount }, (_, row) => {
      this.seek(row + 1);
      return fields.map(({ fieldType }, column) => this.getCell(column, fieldType));
    });
    return { headers: fields.map(({ name }) => name.trimEnd()), rows };
  }

  /** The table as text, for diagnostics. */
  toString(): string {
    const { headers, rows } = this.toJsonObject();
    return JSON.stringify({ headers, rows: rows.map((row) => row.map(String)) }, null, 1);
  }

  private getCell(column: number, fieldType: number): CellValue {
    switch (fieldType) {
      case FieldType.kChar:
        return this.getChar(column);
      case FieldType.kFixedChar:
        return this.getFixedChar(column);
      case FieldType.kInt:
        return this.getInt(column);
      case FieldType.kLong:
        return this.getLong(column);
      case FieldType.kDouble:
        return this.getDouble(column);
      case FieldType.KPrice64:
        return this.getPrice64(column);
      case FieldType.kFloat:
        return this.getFloat(column);
      case FieldType.kLTCTime:
        return this.toLtcLocalTimeString(column);
      case FieldType.kString:
        return this.getString(column);
      case FieldType.kVString:
        return this.getVString(column);
      case FieldType.kThumbNail:
        return this.getThumbNail(column);
      case FieldType.kDict:
        return this.getDict(column);
      default:
        return 'UNKNOWN';
    }
  }

  private cell<Value>(
    column: number,
    empty: Value,
    read: (at: number, field: SerializedField) => Value,
  ): Value {
    const field = this.meta.fields[column];
    return field && this.curPos >= 0 ? read(this.curPos + field.dataOffset, field) : empty;
  }
}
