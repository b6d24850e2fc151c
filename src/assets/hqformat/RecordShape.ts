import type { SerializedField, SerializedMeta } from '../drumo/SerializedTableFrame';

/** How a table's records are laid out, ready for comparing them. */
export class RecordShape {
  readonly code: SerializedField | undefined;
  /** Records are compared four bytes at a time where their size allows it. */
  readonly Unit: typeof Int32Array | typeof Uint8Array;
  /** Units of one record. */
  readonly width: number;
  readonly columnCount: number;
  /** Three numbers for each column: the unit in which it begins, the one behind its end, and the one with its flag. */
  readonly unitsOf: Int32Array;

  constructor(private readonly meta: SerializedMeta) {
    const { fields, recordSize } = meta;
    this.code = fields.find(({ name }) => name.toLowerCase() === 'zoltcode');
    this.Unit = recordSize % 4 === 0 ? Int32Array : Uint8Array;
    const bytes = this.Unit.BYTES_PER_ELEMENT;
    this.width = recordSize / bytes;
    this.columnCount = fields.length;
    this.unitsOf = Int32Array.from(
      fields.flatMap(({ dataOffset, fieldWidth, fieldHasCellFlag, cellFlagOffset }) => [
        Math.floor(dataOffset / bytes),
        Math.ceil((dataOffset + fieldWidth) / bytes),
        Math.floor((fieldHasCellFlag ? cellFlagOffset : dataOffset) / bytes),
      ]),
    );
  }

  fits({ recordSize, fields }: SerializedMeta): boolean {
    const own = this.meta;
    return (
      recordSize === own.recordSize &&
      fields.length === own.fields.length &&
      fields.every((field, index) => isSameField(field, own.fields[index]))
    );
  }
}

const isSameField = (a: SerializedField, b: SerializedField) =>
  a.name === b.name &&
  a.fieldType === b.fieldType &&
  a.fieldFlag === b.fieldFlag &&
  a.dataOffset === b.dataOffset &&
  a.fieldWidth === b.fieldWidth &&
  a.cellFlagOffset === b.cellFlagOffset;
