import { expect, it } from 'vitest';
import { decodeText } from './decodeText';

const utf8 = new TextEncoder().encode('\uFEFF持仓');
const gb18030 = new Uint8Array([0xb3, 0xd6, 0xb2, 0xd6]);

it.each([
  ['UTF-8 with its mark', utf8, false, '持仓'],
  ['what a trading desk writes', gb18030, false, '持仓'],
  ['what Windows calls Unicode', new Uint8Array([0xff, 0xfe, 0x01, 0x63, 0xd3, 0x4e]), false, '持仓'],
  ['the same the other way round', new Uint8Array([0xfe, 0xff, 0x63, 0x01, 0x4e, 0xd3]), false, '持仓'],
  ['UTF-8 cut within a character', utf8.slice(0, -1), true, '持'],
  ['GB18030 cut within a character', gb18030.slice(0, -1), true, '持'],
])('reads %s', (_name, bytes, isCut, text) => expect(decodeText(bytes.buffer, isCut)).toBe(text));
