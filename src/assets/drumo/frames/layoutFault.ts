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

const FREE = 0;
const TAKEN = 1;
/** Inside a cell's width, but not read. */
const SPARE = 2;

/**
 * Frames carry no checksum. A damaged description of the columns would show one column's numbers under another's
 * name, or without their last digits. So records must fill their area exactly, cells and their flags must lie inside
 * the record without sharing bytes, and what belongs to no column must be empty.
 */
export function layoutFault({ meta, resultSet }: TableFrame): string | undefined {
  const { recordCount, recordSize, dataSize, dataBuffer } = resultSet;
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
    for (let at = dataOffset + width; at < dataOffset + fieldWidth; at += 1) used[at] ||= SPARE;
  }
  const free: number[] = [];
  for (let at = used.indexOf(FREE); at >= 0; at = used.indexOf(FREE, at + 1)) free.push(at);
  const records = new Uint8Array(dataBuffer, 0, dataSize);
  for (let start = 0; start < dataSize; start += recordSize) {
    for (const at of free) if (records[start + at] !== 0) return 'Some bytes belong to no column';
  }
  return undefined;
}
