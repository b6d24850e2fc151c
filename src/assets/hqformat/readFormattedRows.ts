import { ValueType, type FormattedCell, type FormattedRow } from './FormattedCell';
import { endOfCell, readCell } from './readCell';

const EMPTY: FormattedCell = {
  value: '',
  updown: 0,
  tickupdown: 0,
  valueType: ValueType.STRING,
  invalid: 0,
  noaccess: 0,
};

/**
 * The rows in the output of the formatting module: their number, then their cells one behind the other. With `before`,
 * the rows as they stood, it holds only changed cells, and each row begins with a bit for each column.
 */
export function readFormattedRows(
  output: ArrayBuffer,
  names: string[],
  before?: (FormattedRow | undefined)[],
): FormattedRow[] {
  const view = new DataView(output);
  const bytes = new Uint8Array(output);
  const rows: FormattedRow[] = [];
  let empty: FormattedRow | undefined;
  let at = 4;
  for (let left = view.getUint32(0, true); left > 0; left -= 1) {
    // A spread would become a slow helper for the oldest web views.
    const row = Object.assign({}, before?.[rows.length] ?? (empty ??= emptyRow(names)));
    const mask = at;
    if (before) at += 4 * Math.ceil(names.length / 32);
    for (let column = 0; column < names.length; column += 1) {
      if (before && (bytes[mask + (column >> 3)] & (1 << (column & 7))) === 0) continue;
      row[names[column]] = readCell(view, bytes, at);
      at = endOfCell(view, at);
    }
    rows.push(row);
  }
  return rows;
}

/**
 * New rows are copies of this one. An object that is given dozens of members one by one becomes a slow table, and so do
 * all its copies.
 */
const emptyRow = (names: string[]): FormattedRow => Object.fromEntries(names.map((name) => [name, EMPTY]));
