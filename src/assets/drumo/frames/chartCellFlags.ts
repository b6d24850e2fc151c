import type { TableFrame } from './TableFrame';

const NO_FLAG = 0xff;

/** One byte per cell, record after record, whether or not the column says that it has flags. */
export function chartCellFlags({ meta, resultSet }: TableFrame): Uint8Array<ArrayBuffer> {
  const { recordCount, recordSize, dataSize, dataBuffer } = resultSet;
  const records = new Uint8Array(dataBuffer, 0, dataSize);
  const offsets = meta.fields.map(({ cellFlagOffset }) => cellFlagOffset);
  const flags = new Uint8Array(recordCount * offsets.length);
  let cell = 0;
  for (let record = 0; record < dataSize; record += recordSize) {
    for (const offset of offsets) {
      const flag = records[record + offset] ?? 0;
      flags[cell] = flag === NO_FLAG ? 0 : flag;
      cell += 1;
    }
  }
  return flags;
}
