const SIGNATURE = [137, 80, 78, 71, 13, 10, 26, 10];
/** The length and the type before a chunk's data, and the checksum behind them. */
const FRAME_BYTES = 12;

/** CRC-32 as PNG wants it. */
function checksum(bytes: Uint8Array): number {
  let crc = 0xffffffff;
  for (const byte of bytes) {
    crc ^= byte;
    for (let bit = 0; bit < 8; bit += 1) crc = crc & 1 ? (crc >>> 1) ^ 0xedb88320 : crc >>> 1;
  }
  return ~crc >>> 0;
}

function textChunk(keyword: string, text: string): Uint8Array {
  const content = new TextEncoder().encode(`tEXt${keyword}\0${text}`);
  const chunk = new Uint8Array(content.length + 8);
  const view = new DataView(chunk.buffer);
  // The type doesn't count.
  view.setUint32(0, content.length - 4);
  chunk.set(content, 4);
  view.setUint32(content.length + 4, checksum(content));
  return chunk;
}

/** Where the picture itself begins: text has to stand before it. */
function findPicture(png: Uint8Array): number {
  const view = new DataView(png.buffer, png.byteOffset, png.byteLength);
  let position = SIGNATURE.length;
  while (position + FRAME_BYTES <= png.length) {
    const type = String.fromCharCode(...png.subarray(position + 4, position + 8));
    if (type === 'IDAT' || type === 'IEND') return position;
    position += FRAME_BYTES + view.getUint32(position);
  }
  throw new Error('Insert identifier failed (IDAT or IEND chunk not found).');
}

/** Writes into a PNG that its content was made by an AI, as the law asks. */
export async function pngAigcLabel(png: Uint8Array, label: string): Promise<Uint8Array<ArrayBuffer>> {
  if (SIGNATURE.some((byte, position) => png[position] !== byte)) throw new Error('Invalid PNG Image');
  const position = findPicture(png);
  const chunk = textChunk('AIGC', label);
  const labelled = new Uint8Array(png.length + chunk.length);
  labelled.set(png.subarray(0, position));
  labelled.set(chunk, position);
  labelled.set(png.subarray(position), position + chunk.length);
  return labelled;
}
