import type { SerializedTableFrame } from '../drumo/SerializedTableFrame';
import type { FormattedRow } from '../hqformat/FormattedCell';
import type { FormatResult } from '../hqformat/FormatMessage';
import { readFormattedRows } from '../hqformat/readFormattedRows';

/**
 * The rows of one subscription. A row that is as before keeps its object, and a changed row keeps its other cells, so that
 * a screen sees by identity what it has to draw again.
 */
export class RowMemory {
  /** Tells the formatter which rows are here. */
  version = 0;
  private names: string[] = [];
  private rows: FormattedRow[] = [];

  update({ meta, resultSet }: SerializedTableFrame, answer: FormatResult): FormattedRow[] {
    const { data, packed, processedRowIndexs = [] } = answer;
    if (packed?.places) {
      const rows: (FormattedRow | undefined)[] = [];
      for (let row = 0; row < packed.places.length; row += 1) rows.push(this.rows[packed.places[row]]);
      if (packed.output) {
        const before = processedRowIndexs.map((row) => rows[row]);
        const changed = readFormattedRows(packed.output, this.names, before);
        processedRowIndexs.forEach((row, index) => (rows[row] = changed[index]));
      }
      this.rows = rows as FormattedRow[];
    } else if (packed?.output) {
      this.names = meta.fields.map(({ name }) => asKey(name.toLowerCase()));
      this.rows = readFormattedRows(packed.output, this.names);
    } else this.rows = data ?? [];
    if (this.rows.length !== resultSet.recordCount) throw new Error('the table could not be formatted');
    this.version = packed?.version ?? 0;
    return this.rows;
  }
}

/** The browser's own copy of a text that names a member: with any other one, each access begins with a search for it. */
const asKey = (name: string) => Object.keys({ [name]: 0 })[0];
