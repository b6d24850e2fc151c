// Bytes for tests, written value by value from the frame format and not by the reader's own means.

const le = (width: number, value: number | bigint) =>
  Array.from({ length: width }, (_, byte) => Number((BigInt(value) >> BigInt(8 * byte)) & 0xffn));
const utf8 = (text: string) => Array.from(new TextEncoder().encode(text));

export const u8 = (value: number) => le(1, value);
export const u16 = (value: number) => le(2, value);
export const u32 = (value: number) => le(4, value);
export const i64 = (value: bigint) => le(8, value);
export const f64 = (value: number) => Array.from(new Uint8Array(new Float64Array([value]).buffer));
export const f32 = (value: number) => Array.from(new Uint8Array(new Float32Array([value]).buffer));
export const be16 = (value: number) => u16(value).reverse();
export const be32 = (value: number) => u32(value).reverse();
export const be64 = (value: bigint) => i64(value).reverse();
/** Padded with NUL. */
export const text = (width: number, value: string) =>
  [...utf8(value), ...Array(width).fill(0)].slice(0, width);
export const beString = (value: string) => [...be16(utf8(value).length), ...utf8(value)];
export const beBlock = (value: number[]) => [...be32(value.length), ...value];

/** Name, type code, width, offset; then the extra, the flags and the place of the cell's flag byte. */
export type Column = [string, number, number, number, extra?: number, flags?: number, flagOffset?: number];

const column = ([name, type, width, offset, extra = 0, flags = 0, flagOffset = 0]: Column) => [
  ...text(48, name),
  ...u16(type),
  ...u32(width),
  ...u32(extra),
  ...u32(flags),
  ...u32(offset),
  ...u32(flagOffset),
  ...u8(flagOffset > 0 ? 1 : 0),
];

const frame = (subId: number, errorCode: number, content: number[]) => [
  ...u32(0xcd5678ef),
  ...u32(16 + content.length),
  ...u32(subId),
  ...u32(errorCode),
  ...content,
];

export const errorFrame = (subId: number, code: number, message = '') =>
  frame(subId, code, [...u16(utf8(message).length), ...utf8(message)]);

export interface TableBytes {
  subId?: number;
  columns: Column[];
  /** The bytes of each record. */
  records: number[][];
  texts?: number[];
  props?: number[];
  dict?: number[];
}

export const tableFrame = ({ subId = 7, columns, records, texts = [], props, dict }: TableBytes) =>
  frame(subId, 0, [
    ...u16(12),
    ...u32(900),
    ...u32(3),
    ...u8(1),
    ...u32(columns.length),
    ...u32(records[0]?.length ?? 0),
    ...u32(0),
    ...u32(0),
    ...u8(texts.length > 0 ? 1 : 0),
    ...columns.flatMap(column),
    ...u32(records.length),
    ...u32(-2),
    ...u32(records.flat().length),
    ...u32(texts.length),
    ...records.flat(),
    ...texts,
    ...(props ? [...u32(1), ...props] : u32(0)),
    ...(dict ? [...u32(1), ...dict] : u32(0)),
  ]);

/** Small numbers in a fixed order for each seed. */
function random(seed: number) {
  let state = seed;
  return (limit: number) => {
    state = (Math.imul(state, 1_664_525) + 1_013_904_223) >>> 0;
    return Math.floor((state / 2 ** 32) * limit);
  };
}

/** A frame from which bytes are missing, into which some slipped, or in which one bit is wrong. */
export function damagedFrame(sound: number[], { columns, records }: TableBytes, seed: number) {
  const columnsAt = 44;
  const recordsAt = columnsAt + 71 * columns.length + 16;
  const pick = random(seed);
  const bytes = [...sound];
  const at = pick(bytes.length);
  const kind = seed % 3;
  if (kind === 0) bytes.splice(at, 1 + pick(40));
  if (kind === 1) bytes.splice(at, 0, ...Array.from({ length: 1 + pick(40) }, () => pick(256)));
  if (kind === 2) bytes[at]! ^= 1 << pick(8);
  // What a cell's own bytes say can't be checked, nor can the kind of its column and its decimals.
  const isCell = at >= recordsAt && at < recordsAt + records.flat().length;
  const place = (at - columnsAt) % 71;
  const isKind = at < recordsAt && (place === 48 || place === 49 || (place >= 58 && place < 62));
  return { bytes, isVisible: kind !== 2 || !(isCell || isKind) };
}
