import { FieldType } from '../../drumo/fieldType';
import type { FieldCache, FieldCacheEntry } from '../table/FieldCache';
import { HEAD } from '../table/CellReader';
import type { ColumnFormat, FormatRules } from './FormatRules';

/** Ways to write a cell. */
export const Way = {
  text: 0,
  /** A text that stands behind all records. */
  longText: 1,
  number: 2,
  time: 3,
  formatted: 4,
  /** A price that travels as an integer. */
  price: 5,
  /** A number as text, in full. */
  plain: 6,
  /** Filled in by whoever reads the output, or a type without values. */
  empty: 7,
  /** A text of one byte, which isn't UTF-8. */
  character: 8,
} as const;

/** Where a column's colour comes from: its own sign, or what the price is compared with. */
export type Direction = 'own' | { column: Column; compares: boolean } | null;

export interface Column {
  way: number;
  /** Inside a record. */
  offset: number;
  width: number;
  fieldType: number;
  /** Where its flag byte lies in a record; -1 for a column without flags. */
  flagOffset: number;
  /** What to report where it isn't formatted. */
  valueType: number;
  /** For a price whose security tells no better. */
  decimals: number;
  needsOriginal: boolean;
  isLocalTime: boolean;
  format?: ColumnFormat;
  direction: Direction;
}

interface SourceColumn {
  column: number;
  /** A bit for each column that is made from it. */
  users: Int32Array;
}

export interface TableLayout {
  recordSize: number;
  columns: Column[];
  /** The most bytes that a written row can take, but for long texts. */
  rowBytes: number;
  /** Numbers that it takes to hold a bit for each column. */
  words: number;
  /** Columns from which cells of others are made. */
  sources: SourceColumn[];
  /** What a price's decimals are read from: the smallest step of the security, else its type. */
  mpm?: Column;
  zoltcode?: Column;
  catalog?: Column;
}

/** Of formatted numbers, unless the column itself asks for more. */
export const MOST_DECIMALS = 8;

/** Lists take the colours of these columns. */
const DIRECTED = ['change', 'changerange'];

export function readLayout(
  recordSize: number,
  { fieldCache, hqTypeIndices }: FieldCache,
  rules: FormatRules | undefined,
): TableLayout {
  const columns = fieldCache.map((entry): Column => {
    const format = entry.needHQFormat ? rules?.formats[entry.formatName] : undefined;
    const direction = DIRECTED.includes(entry.lowFieldName) ? 'own' : null;
    return {
      way: wayOf(entry, format),
      offset: entry.dataOffset,
      width: entry.fieldWidth,
      fieldType: entry.fieldType,
      flagOffset: entry.hasCellFlag ? entry.cellFlagOffset : -1,
      valueType: entry.valueType,
      decimals: entry.defaultNDec,
      needsOriginal: entry.needOriginalValue,
      isLocalTime: entry.ltcTimeZoneMode === 'local',
      format,
      direction,
    };
  });
  const find = (name: string) =>
    columns[fieldCache.findIndex(({ lowFieldName }) => lowFieldName === name)] as Column | undefined;
  const mpm = find('mpm');
  const match = find('match');
  const reference = find('preclose') ?? find('change') ?? find('changerange');
  if (match && reference) match.direction = { column: reference, compares: reference.direction === null };

  const words = Math.ceil(columns.length / 32);
  const usersOf = columns.map(() => new Int32Array(words));
  columns.forEach(({ direction, format }, index) => {
    const read = [...fieldCache[index].dependencyIndices];
    if (direction && direction !== 'own') read.push(columns.indexOf(direction.column));
    if (format && format.decimals === undefined)
      read.push(...[columns.indexOf(mpm!), ...hqTypeIndices].filter((place) => place >= 0));
    for (const place of read) usersOf[place][index >> 5] |= 1 << (index & 31);
  });
  const sources = usersOf.flatMap((users, column) => (users.some(Boolean) ? [{ column, users }] : []));
  const [zoltcode, catalog] = hqTypeIndices.map((place): Column | undefined => columns[place]);
  const rowBytes = columns.reduce((sum, column) => sum + mostBytes(column), 4 * words);
  return { recordSize, columns, rowBytes, words, sources, mpm, zoltcode, catalog };
}

/**
 * A text may be followed by itself as the original value; the longest numbers have 22 digits before the point. A character
 * needs far less: it is written twice, each time with up to two bytes.
 */
const mostBytes = ({ way, width, decimals }: Column) =>
  HEAD + (way === Way.text ? 2 * width : 32 + Math.max(MOST_DECIMALS, decimals));

function wayOf({ fieldType, valueType }: FieldCacheEntry, format: ColumnFormat | undefined): number {
  switch (fieldType) {
    case FieldType.kString:
      return Way.text;
    case FieldType.kVString:
      return Way.longText;
    case FieldType.kFixedChar:
      return Way.character;
    case FieldType.kChar:
    case FieldType.kshort:
    case FieldType.kInt:
    case FieldType.kLong:
    case FieldType.kDouble:
    case FieldType.KPrice64:
    case FieldType.kFloat:
    case FieldType.kLTCTime:
      if (format) return isPrice(fieldType, format) ? Way.price : Way.formatted;
      if (valueType === 0) return Way.plain;
      return valueType === 1 ? Way.number : Way.time;
    default:
      return Way.empty;
  }
}

const isPrice = (fieldType: number, { decimals }: ColumnFormat) =>
  fieldType === FieldType.KPrice64 && decimals === undefined;
