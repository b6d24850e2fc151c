/** Packs a configuration table for shipping. Its lists and maps have fewer than 65,536 members. */
export function writeMessagePack(value: unknown): Uint8Array {
  return Uint8Array.from(bytesOf(value));
}

/**
 * The high byte comes first: 300 gives 1, 44.
 */
const uint16 = (value: number) => [value >> 8, value & 255];

function bytesOf(value: unknown): number[] {
  if (typeof value === 'number') {
    if (!Number.isInteger(value) || value < 0 || value > 65_535)
      throw new RangeError(`${value} can't be packed`);
    return value < 128 ? [value] : [0xcd, ...uint16(value)];
  }
  if (typeof value === 'string') {
    const text = Array.from(new TextEncoder().encode(value));
    // The length counts UTF-8 bytes, not characters; below 32 it shares a byte with the type.
    return text.length < 32 ? [0xa0 + text.length, ...text] : [0xda, ...uint16(text.length), ...text];
  }
  if (Array.isArray(value)) return [0xdc, ...uint16(value.length), ...value.flatMap(bytesOf)];
  const members = Object.entries(value as object);
  // `flat` opens only the pairs, so a list as a value stays whole: { a: [1] } becomes "a", [1],
  // and then de 00 01 a1 61 dc 00 01 01.
  return [0xde, ...uint16(members.length), ...members.flat().flatMap(bytesOf)];
}
