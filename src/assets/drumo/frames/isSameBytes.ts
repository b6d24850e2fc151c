/** Compares the same stretch of two byte arrays. Not done by `every`, whose calls would cost more than the reading. */
export function isSameBytes(a: Uint8Array, b: Uint8Array, start: number, length: number): boolean {
  for (let at = start; at < start + length; at += 1) if (a[at] !== b[at]) return false;
  return true;
}
