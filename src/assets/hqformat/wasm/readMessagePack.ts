import { decodeText } from '../../drumo/frames/decodeText';

/** Reads the kinds of values that configuration files hold: maps, lists, texts, whole numbers, yes and no. */
export function readMessagePack(bytes: Uint8Array): unknown {
  const view = new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength);
  let at = 0;

  const take = (length: number) => (at += length) - length;
  const text = (length: number) => decodeText(bytes, take(length), length);
  const list = (length: number) => Array.from({ length }, read);
  const map = (length: number) => Object.fromEntries(Array.from({ length }, () => [String(read()), read()]));

  function read(): unknown {
    const type = view.getUint8(take(1));
    if (type < 0x80) return type;
    if (type < 0x90) return map(type & 15);
    if (type < 0xa0) return list(type & 15);
    if (type < 0xc0) return text(type & 31);
    switch (type) {
      case 0xc2:
        return false;
      case 0xc3:
        return true;
      case 0xcc:
        return view.getUint8(take(1));
      case 0xcd:
        return view.getUint16(take(2));
      case 0xd9:
        return text(view.getUint8(take(1)));
      case 0xda:
        return text(view.getUint16(take(2)));
      case 0xdc:
        return list(view.getUint16(take(2)));
      case 0xde:
        return map(view.getUint16(take(2)));
      default:
        throw new Error(`Unexpected type ${type} in the configuration`);
    }
  }
  return read();
}
