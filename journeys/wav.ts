/** Silence that a player can read. */
export function wav(size: number): Buffer {
  const bytes = Buffer.alloc(size, 128);
  bytes.write('RIFF\0\0\0\0WAVEfmt ', 0, 'latin1');
  bytes.writeUInt32LE(size - 8, 4);
  for (const [place, value] of [
    [16, 16],
    [24, 8000],
    [28, 8000],
    [40, size - 44],
  ]) {
    bytes.writeUInt32LE(value, place);
  }
  for (const [place, value] of [
    [20, 1],
    [22, 1],
    [32, 1],
    [34, 8],
  ]) {
    bytes.writeUInt16LE(value, place);
  }
  bytes.write('data', 36, 'latin1');
  return bytes;
}
