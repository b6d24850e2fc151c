import type { SerializedField, SerializedTableFrame } from '../drumo/SerializedTableFrame';
import type { QuoteRow } from './HalvoWebDataClient';

/**
 * The last table of one subscription. A row whose bytes are as before keeps its formatted object, so that neither the
 * formatter nor the screen works on it again. Rows are compared by security: in a ranking most of them only move.
 */
export class RowMemory {
  private layout = '';
  private recordSize = 0;
  /** Re-used from table to table, since the table's own buffer goes on to the formatter. */
  private records = new Uint8Array(0);
  private rows: QuoteRow[] = [];
  private places: Map<string, number> | null = null;

  /** `format` gets the numbers of the rows that changed, or nothing when all of them did. */
  async update(
    frame: SerializedTableFrame,
    format: (changed: number[] | undefined) => Promise<QuoteRow[]>,
  ): Promise<QuoteRow[]> {
    const layout = layoutOf(frame);
    const rows = this.match(frame, layout);
    const changed = rows.flatMap((row, index) => (row ? [] : [index]));
    this.remember(frame, layout);
    if (changed.length > 0) {
      const fresh = await format(changed.length < rows.length ? changed : undefined);
      if (fresh.length !== changed.length) throw new Error('the table could not be formatted');
      changed.forEach((row, index) => (rows[row] = fresh[index]));
    }
    this.rows = rows as QuoteRow[];
    return this.rows;
  }

  private match(frame: SerializedTableFrame, layout: string): (QuoteRow | undefined)[] {
    const { recordCount, recordSize, dataBuffer } = frame.resultSet;
    const rows = Array.from({ length: recordCount }, (): QuoteRow | undefined => undefined);
    // Long texts and dictionaries lie outside the records and can change without them.
    if (frame.meta.hasVField || frame.dict || layout !== this.layout) return rows;

    const next = new Uint8Array(dataBuffer);
    const Unit = recordSize % 4 === 0 ? Int32Array : Uint8Array;
    const width = recordSize / Unit.BYTES_PER_ELEMENT;
    const [now, before] = [new Unit(dataBuffer, 0, recordCount * width), new Unit(this.records.buffer)];
    const code = codeField(frame);
    return rows.map((_, row) => {
      const place = code ? this.placeOf(next, row, code) : row;
      const known = this.rows[place];
      return known && same(now, row * width, before, place * width, width) ? known : undefined;
    });
  }

  /** Where the row's security stood in the last table; -1 when it is new. */
  private placeOf(next: Uint8Array, row: number, { dataOffset, fieldWidth }: SerializedField): number {
    const at = row * this.recordSize + dataOffset;
    if (row < this.rows.length && same(next, at, this.records, at, fieldWidth)) return row;
    this.places ??= new Map(
      this.rows.map((_, index) => [
        textAt(this.records, index * this.recordSize + dataOffset, fieldWidth),
        index,
      ]),
    );
    return this.places.get(textAt(next, at, fieldWidth)) ?? -1;
  }

  private remember(frame: SerializedTableFrame, layout: string): void {
    const { dataBuffer, recordCount, recordSize } = frame.resultSet;
    const length = recordCount * recordSize;
    if (this.records.length < length) this.records = new Uint8Array(Math.ceil(length / 4) * 4);
    this.records.set(new Uint8Array(dataBuffer, 0, length));
    this.layout = layout;
    this.recordSize = recordSize;
    this.places = null;
    // Should the formatter fail, the next table finds nothing to compare with.
    this.rows = [];
  }
}

function layoutOf({ meta }: SerializedTableFrame): string {
  return `${meta.recordSize} ${meta.fields.map(({ name, dataOffset }) => `${name} ${dataOffset}`).join()}`;
}

const codeField = ({ meta }: SerializedTableFrame) =>
  meta.fields.find(({ name }) => name.toLowerCase() === 'zoltcode');

function same(a: ArrayLike<number>, atA: number, b: ArrayLike<number>, atB: number, length: number): boolean {
  for (let index = 0; index < length; index++) if (a[atA + index] !== b[atB + index]) return false;
  return true;
}

/** Codes are plain ASCII. */
const textAt = (bytes: Uint8Array, at: number, length: number) =>
  String.fromCharCode(...bytes.subarray(at, at + length));
