import { crc32 } from 'node:zlib';
import { expect, it } from 'vitest';
import { pngAigcLabel } from './pngAigcLabel';

const SIGNATURE = [137, 80, 78, 71, 13, 10, 26, 10];
const chunk = (type: string, ...data: number[]) => [
  ...Buffer.from([0, 0, 0, data.length]),
  ...Buffer.from(type),
  ...data,
  ...Buffer.from('crc.'),
];
const header = chunk('IHDR', 1, 2, 3);
const end = chunk('IEND');

it.each([
  ['before the pixels', [...SIGNATURE, ...header], [...chunk('IDAT', 7), ...end]],
  ['before the end of a picture without pixels', [...SIGNATURE, ...header], end],
])('puts the label %s', async (_name, before, after) => {
  const labelled = Buffer.from(await pngAigcLabel(new Uint8Array([...before, ...after]), '{"a":"甲"}'));
  const text = labelled.subarray(before.length, labelled.length - after.length);
  expect([...labelled.subarray(0, before.length)]).toEqual(before);
  expect([...labelled.subarray(-after.length)]).toEqual(after);
  expect(text.subarray(4, -4).toString()).toBe('tEXtAIGC\0{"a":"甲"}');
  expect(text.readUInt32BE(0)).toBe(text.length - 12);
  expect(text.readUInt32BE(text.length - 4)).toBe(crc32(text.subarray(4, -4)));
});

it.each([
  ['Invalid PNG Image', [1, 2, 3]],
  ['Insert identifier failed (IDAT or IEND chunk not found).', [...SIGNATURE, ...header]],
])('refuses what it can not label: %s', async (message, bytes) => {
  await expect(pngAigcLabel(new Uint8Array(bytes), '')).rejects.toThrow(message);
});
