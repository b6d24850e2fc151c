/** What Windows calls "Unicode" begins with a mark that tells the order of its bytes. */
export function utf16Of([first, second]: Uint8Array): 'utf-16le' | 'utf-16be' | undefined {
  if (first === 0xff && second === 0xfe) return 'utf-16le';
  return first === 0xfe && second === 0xff ? 'utf-16be' : undefined;
}

/**
 * Reads a text file. What isn't Unicode comes from the Chinese trading desks' programs, which write GB18030. `isCut` says
 * that the bytes end anywhere, so that half a character at their end proves nothing.
 */
export function decodeText(bytes: ArrayBuffer, isCut = false): string {
  const read = (encoding: string, fatal: boolean) =>
    new TextDecoder(encoding, { fatal }).decode(bytes, { stream: isCut });
  const marked = utf16Of(new Uint8Array(bytes, 0, Math.min(2, bytes.byteLength)));
  if (marked) return read(marked, false);
  try {
    return read('utf-8', true);
  } catch {
    return read('gb18030', false);
  }
}
