/** How a column travels. Prices are whole numbers of 1/100,000,000; times are wall clock with their zone. */
export type ColumnKind = 'text' | 'price' | 'number' | 'integer' | 'time';

export interface Column {
  name: string;
  kind: ColumnKind;
  /** Decimals to show unless the reader knows better, 0 to 31. */
  decimals?: number;
}

/** Null is a cell without a value. A time is given in milliseconds of the wall clock, read as if it were UTC. */
export type Value = string | number | null;

export interface Table {
  columns: readonly Column[];
  rows: readonly (readonly Value[])[];
  /** Rows of the whole result, of which `rows` are a part that begins at `firstRow`. */
  total: number;
  firstRow: number;
}

const MAGIC = 0xcd5678ef;
const RAW_TYPE: Record<ColumnKind, number> = { text: 82, price: 18, number: 66, integer: 39, time: 2 };
/** Both low bits of a cell's flag byte say that it holds no value. */
const NO_VALUE = 3;
const ZONE_UTC_8 = 32;
const FIELD_BYTES = 71;

/** One result frame with a complete table. */
export function tableFrame(subscription: number, table: Table): Buffer {
  const { columns, rows } = table;
  const texts = rows.map((row) =>
    row.map((value) => (typeof value === 'string' ? Buffer.from(value) : null)),
  );
  const widths = columns.map((column, index) =>
    column.kind === 'text'
      ? roundUp(1 + texts.reduce((most, row) => Math.max(most, row[index]?.length ?? 0), 0))
      : 8,
  );
  const offsets: number[] = [];
  const flags = widths.reduce((at, width) => {
    offsets.push(at);
    return at + width;
  }, 0);
  const recordSize = roundUp(flags + columns.length);
  const dataSize = recordSize * rows.length;
  const dataStart = 16 + 28 + FIELD_BYTES * columns.length + 16;
  const frame = Buffer.alloc(dataStart + dataSize + 8);

  writeHead(frame, subscription, 0);
  let at = 18;
  for (const number of [table.total, table.firstRow]) at = frame.writeUInt32LE(number, at);
  at = frame.writeUInt8(0, at);
  for (const number of [columns.length, recordSize, flags, columns.length])
    at = frame.writeUInt32LE(number, at);
  at = frame.writeUInt8(0, at);
  columns.forEach((column, index) => {
    frame.write(column.name, at, 47);
    frame.writeUInt16LE(RAW_TYPE[column.kind], at + 48);
    frame.writeUInt32LE(widths[index], at + 50);
    frame.writeUInt32LE(column.decimals ?? 0, at + 58);
    frame.writeUInt32LE(offsets[index], at + 62);
    frame.writeUInt32LE(flags + index, at + 66);
    frame.writeUInt8(1, at + 70);
    at += FIELD_BYTES;
  });
  at = frame.writeUInt32LE(rows.length, at);
  at = frame.writeInt32LE(0, at);
  at = frame.writeUInt32LE(dataSize, at);
  frame.writeUInt32LE(0, at);

  rows.forEach((row, r) => {
    const record = dataStart + r * recordSize;
    columns.forEach((column, c) => {
      const value = row[c];
      const cell = record + offsets[c];
      if (value === null) frame.writeUInt8(NO_VALUE, record + flags + c);
      else if (typeof value === 'string') texts[r][c]?.copy(frame, cell);
      else if (column.kind === 'number') frame.writeDoubleLE(value, cell);
      else if (column.kind === 'time') writeTime(frame, value, cell);
      else writeInt64(frame, Math.round(column.kind === 'price' ? value * 1e8 : value), cell);
    });
  });
  return frame;
}

/** One result frame that says why there is no table. */
export function errorFrame(subscription: number, code: number, message: string): Buffer {
  const text = Buffer.from(message);
  const frame = Buffer.alloc(18 + text.length);
  writeHead(frame, subscription, code);
  frame.writeUInt16LE(text.length, 16);
  text.copy(frame, 18);
  return frame;
}

function writeHead(frame: Buffer, subscription: number, code: number): void {
  [MAGIC, frame.length, subscription, code].forEach((number, index) =>
    frame.writeUInt32LE(number, 4 * index),
  );
}

function writeInt64(frame: Buffer, value: number, at: number): void {
  frame.writeUInt32LE(value >>> 0, at);
  frame.writeInt32LE(Math.floor(value / 2 ** 32), at + 4);
}

/** The top byte holds the zone in quarters of an hour, the low 47 bits the milliseconds. */
function writeTime(frame: Buffer, wallClock: number, at: number): void {
  writeInt64(frame, wallClock, at);
  frame.writeUInt8(ZONE_UTC_8, at + 7);
}

/** Cells begin at multiples of 8 bytes, so that a reader may lay wide views over the records. */
function roundUp(bytes: number): number {
  return Math.ceil(bytes / 8) * 8;
}
