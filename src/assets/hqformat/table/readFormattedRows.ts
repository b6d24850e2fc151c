import { CellReader } from './CellReader';
import { ValueType, type FormattedCell, type FormattedRow } from '../FormattedCell';

const EMPTY: FormattedCell = {
  value: '',
  updown: 0,
  tickupdown: 0,
  valueType: ValueType.STRING,
  invalid: 0,
  noaccess: 0,
};

// The output of the formatting module: the number of rows, then their cells one behind the other.

export function readFormattedRows(output: ArrayBuffer, names: string[]): FormattedRow[] {
  const reader = new CellReader(output);
  const empty = emptyRow(names);
  return Array.from({ length: reader.readWord() }, () => {
    const row = { ...empty };
    for (const name of names) row[name] = reader.readCell();
    return row;
  });
}

/**
 * Puts a changed copy in the place of each of these rows. In the output each begins with a bit for each column, set where
 * a cell follows.
 */
export function readChangedRows(
  output: ArrayBuffer,
  names: string[],
  rows: (FormattedRow | undefined)[],
  rowIndexs: Int32Array,
): void {
  const reader = new CellReader(output);
  reader.readWord();
  const changed = new Int32Array(Math.ceil(names.length / 32));
  let empty: FormattedRow | undefined;
  for (let index = 0; index < rowIndexs.length; index += 1) {
    const row = { ...(rows[rowIndexs[index]] ?? (empty ??= emptyRow(names))) };
    for (let word = 0; word < changed.length; word += 1) changed[word] = reader.readWord();
    for (let word = 0; word < changed.length; word += 1)
      for (let left = changed[word]; left !== 0; left &= left - 1)
        row[names[32 * word + lowestBit(left)]] = reader.readCell();
    rows[rowIndexs[index]] = row;
  }
}

/** The number of a word's lowest bit that is set. */
export const lowestBit = (word: number) => 31 - Math.clz32(word & -word);

/**
 * New rows are copies of this one. An object that is given dozens of members one by one becomes a slow table, and so do
 * all its copies.
 */
const emptyRow = (names: string[]): FormattedRow => Object.fromEntries(names.map((name) => [name, EMPTY]));
