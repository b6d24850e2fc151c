/** The two-byte characters by their bytes; the platform only decodes this encoding. */
const codes = new Map<string, [number, number]>();

function readCodes(): void {
  const decoder = new TextDecoder('gb18030');
  for (let lead = 0x81; lead <= 0xfe; lead += 1) {
    for (let trail = 0x40; trail <= 0xfe; trail += 1) {
      const character = decoder.decode(new Uint8Array([lead, trail]));
      if (character.length === 1 && character !== '\ufffd') codes.set(character, [lead, trail]);
    }
  }
}

/** Writes a text as the Chinese trading desks' programs do. */
export function gb18030(text: string): Buffer {
  if (!codes.size) readCodes();
  return Buffer.from(
    [...text].flatMap((character) =>
      character < '\x80' ? character.charCodeAt(0) : (codes.get(character) ?? 0x3f),
    ),
  );
}
