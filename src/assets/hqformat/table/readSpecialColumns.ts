import { FieldType } from '../../drumo/fieldType';
import { ResultSet } from '../../drumo/frames/ResultSet';
import type { FormattedRow, ThumbNailValue } from '../FormattedCell';
import type { FormatInput } from '../bridge/HQFormatWasmBridge';

const NO_THUMBNAIL: ThumbNailValue = { value: [], secNum: 0, secCapacity: 0 };

/** Texts from the dictionary and small charts never go through the formatting module: they are put in here. */
export function readSpecialColumns(rows: FormattedRow[], { serializedData, rowIndexs }: FormatInput): void {
  const { meta, resultSet, dict } = serializedData;
  const table = new ResultSet(meta, resultSet, dict);
  meta.fields.forEach(({ name, fieldType }, column) => {
    if (fieldType !== FieldType.kDict && fieldType !== FieldType.kThumbNail) return;
    rows.forEach((row, index) => {
      table.seek((rowIndexs?.[index] ?? index) + 1);
      row[name.toLowerCase()].value =
        fieldType === FieldType.kDict ? table.getDict(column) : (table.getThumbNail(column) ?? NO_THUMBNAIL);
    });
  });
}
