import type { FormattedRow } from '../hqformat/FormattedCell';
import type { RowChanges } from '../hqformat/FormatMessage';
import { readChangedRows, readFormattedRows } from '../hqformat/table/readFormattedRows';

/**
 * The rows of one subscription. A row that is as before keeps its object, and a changed row keeps its other cells, so that
 * a screen sees by identity what it has to draw again.
 */
export class RowMemory {
  private names: string[] = [];
  private rows: FormattedRow[] = [];

  update(columns: readonly { name: string }[], { output, changes }: RowChanges): FormattedRow[] {
    if (changes) this.rows = this.merge(changes, output);
    else {
      this.names = columns.map(({ name }) => asKey(name.toLowerCase()));
      this.rows = output ? readFormattedRows(output, this.names) : [];
    }
    return this.rows;
  }

  private merge({ places, rowIndexs }: NonNullable<RowChanges['changes']>, output: ArrayBuffer | undefined) {
    const rows = Array<FormattedRow>(places.length);
    for (let row = 0; row < places.length; row += 1) rows[row] = this.rows[places[row]];
    if (output) readChangedRows(output, this.names, rows, rowIndexs);
    return rows;
  }
}

/** The browser's own copy of a text that names a member: with any other one, each access begins with a search for it. */
const asKey = (name: string) => Object.keys({ [name]: 0 })[0];
