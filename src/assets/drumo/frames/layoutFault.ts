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
  [FieldType.kFixedChar]: 1,
};

const TAKEN = 1;

/**
 * Frames carry no checksum. A damaged description of the columns would show one column's numbers under another's name.
 * So records must fill their area exactly, and cells and their flags must lie inside the record without sharing bytes.
 * Bytes between them may hold anything: the flags of columns that have none, or whatever the gateway's memory held.
 */
export function layoutFault({ meta, resultSet }: TableFrame): string | undefined {
  const { recordCount, recordSize, dataSize } = resultSet;
  if (recordCount * recordSize !== dataSize || (recordCount > 0 && recordSize === 0))
    return 'The records do not fill their area';
  if (recordCount === 0) return undefined;
  const used = new Uint8Array(recordSize);
  const take = (from: number, width: number) => {
    const taken = used.indexOf(TAKEN, from);
    used.fill(TAKEN, from, from + width);
    return taken < 0 || taken >= from + width;
  };
  for (const { name, fieldType, fieldWidth, dataOffset, fieldHasCellFlag, cellFlagOffset } of meta.fields) {
    if (fieldHasCellFlag && cellFlagOffset >= recordSize) return `No flag for the column ${name}`;
    const width = cellBytes[fieldType] ?? fieldWidth;
    if (width > fieldWidth || dataOffset + fieldWidth > recordSize) return `No room for the column ${name}`;
    if (!take(dataOffset, width) || (fieldHasCellFlag && !take(cellFlagOffset, 1)))
      return `The column ${name} lies on another`;
  }
  return undefined;
}
