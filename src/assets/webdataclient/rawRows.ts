import { FieldType } from '../drumo/fieldType';
import { LtcTime } from '../drumo/frames/LtcTime';
import { ResultSet } from '../drumo/frames/ResultSet';
import type { SerializedTableFrame } from '../drumo/SerializedTableFrame';
import type { QuoteRow } from './HalvoWebDataClient';

/** Both bits of a cell's flag set: the gateway has no value for it. */
const NO_VALUE = 3;

/** A table's bare values, for callers that format nothing. Times are wall clock milliseconds, as in formatted rows. */
export function rawRows({ meta, resultSet, dict }: SerializedTableFrame): QuoteRow[] {
  const table = new ResultSet(meta, resultSet, dict);
  const names = meta.fields.map(({ name }) => name.trimEnd().toLowerCase());
  return table.toJsonObject().rows.map((cells, row) => {
    table.seek(row + 1);
    const values = cells.map((cell, column) => {
      const { fieldHasCellFlag, fieldType } = meta.fields[column];
      if (fieldHasCellFlag && (table.getFlag(column) & NO_VALUE) === NO_VALUE) return null;
      if (fieldType === FieldType.kLTCTime) {
        return Number(new LtcTime(table.getLong(column)).getLtcEpochInMilliseconds());
      }
      return typeof cell === 'bigint' ? Number(cell) : cell;
    });
    return Object.fromEntries(names.map((name, column) => [name, values[column]]));
  });
}
