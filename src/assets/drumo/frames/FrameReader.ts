import { decodeText } from './decodeText';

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

  /** Only valid as long as the frame. */
  readBytes(length: number): Uint8Array<ArrayBuffer> {
    const start = this.advance(length);
    return this.bytes.subarray(start, start + length);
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
