const decoder = new TextDecoder();

/** Above this, the decoder is quicker. */
const LONGEST_BY_HAND = 48;
/** One list for each length: a list that changes its length would be made anew. */
const lists = Array.from({ length: LONGEST_BY_HAND + 1 }, (_, length) => Array<number>(length).fill(0));

/**
 * A text of exactly this length. Names, codes and prices are short and come by the thousand: made in one call they cost
 * a quarter of a decoder call, and a fifth of the garbage of a text that grows character by character.
 */
export function decodeExactText(bytes: Uint8Array, start: number, length: number): string {
  if (length > LONGEST_BY_HAND) return decoder.decode(bytes.subarray(start, start + length));
  const codes = lists[length];
  let all = 0;
  for (let index = 0; index < length; index += 1) {
    const code = bytes[start + index];
    codes[index] = code;
    all |= code;
  }
  if (all > 127) return decoder.decode(bytes.subarray(start, start + length));
  return String.fromCharCode.apply(null, codes);
}

/** The text of a single byte, which stands for one of the first 255 characters; none for NUL. */
export const decodeCharacter = (byte: number): string => (byte ? String.fromCharCode(byte & 255) : '');

/** The text up to the first NUL, at most `length` bytes. */
export function decodeText(bytes: Uint8Array, start: number, length: number): string {
  const limit = Math.min(start + length, bytes.length);
  let end = start;
  while (end < limit && bytes[end] !== 0) end += 1;
  return decodeExactText(bytes, start, end - start);
}
