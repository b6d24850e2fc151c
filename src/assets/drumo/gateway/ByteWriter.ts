const encoder = new TextEncoder();

/** Writes big-endian values one after another. Made for headers and short bodies. */
export class ByteWriter {
  readonly bytes: number[] = [];

  wUChar(value: number): this {
    this.bytes.push(value & 0xff);
    return this;
  }

  wUShort(value: number): this {
    return this.wUChar(value >>> 8).wUChar(value);
  }

  wUInt(value: number): this {
    return this.wUShort(value >>> 16).wUShort(value);
  }

  /** Its length in bytes goes ahead in two of them. */
  wString(text: string): this {
    const encoded = encoder.encode(text);
    if (encoded.length > 0xffff) throw new RangeError('A text of the gateway protocol holds 65,535 bytes');
    this.wUShort(encoded.length);
    for (const byte of encoded) this.bytes.push(byte);
    return this;
  }
}
