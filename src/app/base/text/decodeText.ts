/**
 * Reads a text file. What isn't UTF-8 comes from the Chinese trading desks' programs, which write GB18030. `isCut` says
 * that the bytes end anywhere, so that half a character at their end proves nothing.
 */
export function decodeText(bytes: ArrayBuffer, isCut = false): string {
  const read = (encoding: string, fatal: boolean) =>
    new TextDecoder(encoding, { fatal }).decode(bytes, { stream: isCut });
  try {
    return read('utf-8', true);
  } catch {
    return read('gb18030', false);
  }
}
