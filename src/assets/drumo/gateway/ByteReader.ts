const decoder = new TextDecoder();

/**
 * Reads big-endian values one after another. Bytes come from outside: a read past the end gives 0, "" or
 * false, and so does every read after it, because a position that has been missed once means nothing.
 */
export class ByteReader {
  private readonly view: DataView;
  private position = 0;
  private failed = false;

  constructor(private readonly bytes: Uint8Array) {
    this.view = new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength);
  }

  rUChar(): number {
    return this.take(1, (at) => this.view.getUint8(at)) ?? 0;
  }

  rShort(): number {
    return this.take(2, (at) => this.view.getInt16(at)) ?? 0;
  }

  rUShort(): number {
    return this.take(2, (at) => this.view.getUint16(at)) ?? 0;
  }

  rInt(): number {
    return this.take(4, (at) => this.view.getInt32(at)) ?? 0;
  }

  rUInt(): number {
    return this.take(4, (at) => this.view.getUint32(at)) ?? 0;
  }

  rString(): string {
    const length = this.rUShort();
    return this.take(length, (at) => decoder.decode(this.bytes.subarray(at, at + length))) ?? '';
  }

  /** A view of the next bytes; fewer when the end comes first. */
  rBuf(length: number): Uint8Array {
    if (this.failed || length <= 0) return this.bytes.subarray(0, 0);
    const start = this.position;
    this.position = Math.min(start + length, this.bytes.length);
    return this.bytes.subarray(start, this.position);
  }

  skip(length: number): void {
    this.take(length, () => undefined);
  }

  private take<Value>(width: number, read: (at: number) => Value): Value | undefined {
    const at = this.position;
    if (this.failed || at + width > this.bytes.length) {
      this.failed = true;
      return undefined;
    }
    this.position += width;
    return read(at);
  }
}
