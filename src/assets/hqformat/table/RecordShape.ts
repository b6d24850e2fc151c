import type { SerializedField, SerializedMeta } from '../../drumo/SerializedTableFrame';

/** How a table's records are laid out, ready for comparing them. */
export class RecordShape {
  readonly code: SerializedField | undefined;
  /** Records are compared four bytes at a time where their size allows it. */
  readonly Unit: typeof Int32Array | typeof Uint8Array;
  /** Units of one record. */
  readonly width: number;
  /** Numbers that it takes to hold a bit for each column. */
  readonly words: number;
  /** The columns that lie in each unit, with their value or their flag: the first 32 of all units, then the next. */
  readonly columnsIn: Int32Array;
  /** The bits of all columns. */
  readonly allColumns: Int32Array;

  constructor({ fields, recordSize }: SerializedMeta) {
    this.code = fields.find(({ name }) => name.toLowerCase() === 'zoltcode');
    this.Unit = recordSize % 4 === 0 ? Int32Array : Uint8Array;
    const bytes = this.Unit.BYTES_PER_ELEMENT;
    this.width = recordSize / bytes;
    this.words = Math.ceil(fields.length / 32);
    this.columnsIn = new Int32Array(this.width * this.words);
    this.allColumns = new Int32Array(this.words);
    fields.forEach((field, column) => {
      this.allColumns[column >> 5] |= 1 << (column & 31);
      const mark = (at: number) => {
        this.columnsIn[(column >> 5) * this.width + Math.floor(at / bytes)] |= 1 << (column & 31);
      };
      for (let at = 0; at < field.fieldWidth; at += 1) mark(field.dataOffset + at);
      if (field.fieldHasCellFlag) mark(field.cellFlagOffset);
    });
  }
}
