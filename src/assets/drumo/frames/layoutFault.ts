import { FieldType } from '../fieldType';
import type { TableFrame } from './TableFrame';

const cellBytes: Partial<Record<number, number>> = {
  [FieldType.kChar]: 1,
  [FieldType.kshort]: 2,
  [FieldType.kInt]: 4,
  [FieldType.kLong]: 8,
  [FieldType.kDouble]: 8,
  [FieldType.KPrice64]: 8,
  [FieldType.kFloat]: 4,
  [FieldType.kLTCTime]: 8,
  [FieldType.kVString]: 12,
};

/**
 * Frames carry no checksum. A damaged description of the columns would show one column's numbers under another's
 * name, so records must fill their area exactly and cells must lie inside the record without sharing bytes.
 */
export function layoutFault({ meta, resultSet }: TableFrame): string | undefined {
  const { recordCount, recordSize, dataSize } = resultSet;
  if (recordCount * recordSize !== dataSize || (recordCount > 0 && recordSize === 0))
    return 'The records do not fill their area';
  if (recordCount === 0) return undefined;
  const used = new Uint8Array(recordSize);
  for (const { name, fieldType, fieldWidth, dataOffset, fieldHasCellFlag, cellFlagOffset } of meta.fields) {
    if (fieldHasCellFlag && cellFlagOffset >= recordSize) return `No flag for the column ${name}`;
    const width = cellBytes[fieldType] ?? fieldWidth;
    if (width > fieldWidth || dataOffset + fieldWidth > recordSize) return `No room for the column ${name}`;
    for (let at = dataOffset; at < dataOffset + width; at += 1) {
      if (used[at] === 1) return `The column ${name} lies on another`;
      used[at] = 1;
    }
  }
  return undefined;
}
