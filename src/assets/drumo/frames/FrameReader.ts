const decoder = new TextDecoder();

/** Above this, the decoder is quicker than a call with that many arguments. */
const LONGEST_BY_HAND = 256;
const character = String.fromCharCode;
const codes: number[] = [];

/** The text up to the first NUL, at most `length` bytes. */
export function decodeText(bytes: Uint8Array, start: number, length: number): string {
  const limit = Math.min(start + length, bytes.length);
  let end = start;
  let all = 0;
  while (end < limit && bytes[end] !== 0) {
    all |= bytes[end];
    end += 1;
  }
  if (all > 127 || end - start > LONGEST_BY_HAND) return decoder.decode(bytes.subarray(start, end));
  return asciiText(bytes, start, end - start);
}

/**
 * Names, codes and prices are short and come by the thousand: made in one call they cost a tenth of a decoder call, and
 * a fifth of the garbage of a text that grows character by character.
 */
function asciiText(b: Uint8Array, i: number, length: number): string {
  switch (length) {
    case 0:
      return '';
    case 4:
      return character(b[i], b[i + 1], b[i + 2], b[i + 3]);
    case 5:
      return character(b[i], b[i + 1], b[i + 2], b[i + 3], b[i + 4]);
    case 6:
      return character(b[i], b[i + 1], b[i + 2], b[i + 3], b[i + 4], b[i + 5]);
    case 7:
      return character(b[i], b[i + 1], b[i + 2], b[i + 3], b[i + 4], b[i + 5], b[i + 6]);
    case 8:
      return character(b[i], b[i + 1], b[i + 2], b[i + 3], b[i + 4], b[i + 5], b[i + 6], b[i + 7]);
    default:
      codes.length = length;
      for (let at = 0; at < length; at += 1) codes[at] = b[i + at];
      return character.apply(null, codes);
  }
}

/** As two halves, since `getBigInt64` came to iOS only with 15. */
export const readInt64 = (view: DataView, at: number, littleEndian: boolean): bigint =>
  (BigInt(view.getInt32(littleEndian ? at + 4 : at, littleEndian)) << 32n) |
  BigInt(view.getUint32(littleEndian ? at : at + 4, littleEndian));

/** The same as a number: exact up to 2^53. */
export const readInt64AsNumber = (view: DataView, at: number, littleEndian: boolean): number =>
  view.getInt32(littleEndian ? at + 4 : at, littleEndian) * 4294967296 +
  view.getUint32(littleEndian ? at : at + 4, littleEndian);

/** Reads one value after another, little-endian unless told otherwise; throws a RangeError at the end of the bytes. */
export class FrameReader {
  private readonly view: DataView;

  constructor(
    private readonly bytes: Uint8Array<ArrayBuffer>,
    private offset = 0,
  ) {
    this.view = new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength);
  }

  isAtEnd(): boolean {
    return this.offset >= this.bytes.length;
  }

  readUint8(): number {
    return this.view.getUint8(this.advance(1));
  }

  readBoolean(): boolean {
    return this.readUint8() !== 0;
  }

  readShort(littleEndian = true): number {
    return this.view.getInt16(this.advance(2), littleEndian);
  }

  readUShort(littleEndian = true): number {
    return this.view.getUint16(this.advance(2), littleEndian);
  }

  readInt(littleEndian = true): number {
    return this.view.getInt32(this.advance(4), littleEndian);
  }

  readUInt(littleEndian = true): number {
    return this.view.getUint32(this.advance(4), littleEndian);
  }

  readBigInt(littleEndian = true): bigint {
    return readInt64(this.view, this.advance(8), littleEndian);
  }

  /** A buffer of its own, which can be transferred. */
  readBuffer(length: number): ArrayBuffer {
    const start = this.bytes.byteOffset + this.advance(length);
    return this.bytes.buffer.slice(start, start + length);
  }

  readFixedString(length: number): string {
    return decodeText(this.bytes, this.advance(length), length);
  }

  readString(littleEndian = true): string {
    return this.readFixedString(this.readUShort(littleEndian));
  }

  private advance(length: number): number {
    const at = this.offset;
    if (length < 0 || at + length > this.bytes.length) throw new RangeError('The frame ends too early');
    this.offset = at + length;
    return at;
  }
}
