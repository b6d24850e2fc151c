import { CellReader } from './CellReader';
import { ValueType, type FormattedCell, type FormattedRow } from './FormattedCell';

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
    // A spread would become a slow helper for the oldest web views.
    const row = Object.assign({}, empty);
    for (const name of names) row[name] = reader.readCell();
    return row;
  });
}

/** Each row begins with a bit for each column, set where a cell follows; the others stay as `before` has them. */
export function readChangedRows(
  output: ArrayBuffer,
  names: string[],
  before: (FormattedRow | undefined)[],
): FormattedRow[] {
  const reader = new CellReader(output);
  reader.readWord();
  const words = Math.ceil(names.length / 32);
  const changed = new Int32Array(words);
  let empty: FormattedRow | undefined;
  return before.map((last) => {
    const row = Object.assign({}, last ?? (empty ??= emptyRow(names)));
    for (let word = 0; word < words; word += 1) changed[word] = reader.readWord();
    for (let word = 0; word < words; word += 1)
      for (let left = changed[word]; left !== 0; left &= left - 1)
        row[names[32 * word + lowestBit(left)]] = reader.readCell();
    return row;
  });
}

/** The number of a word's lowest bit that is set. */
export const lowestBit = (word: number) => 31 - Math.clz32(word & -word);

/**
 * New rows are copies of this one. An object that is given dozens of members one by one becomes a slow table, and so do
 * all its copies.
 */
const emptyRow = (names: string[]): FormattedRow => Object.fromEntries(names.map((name) => [name, EMPTY]));
