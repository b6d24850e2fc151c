/*
 * Checks by object identity which rows survive from one table to the next, and when a table has to
 * be formatted whole. Tables are built as raw records, and a mock formatter notes the row numbers
 * it is asked for. As it makes a new object for each of these, a row that is the same object as
 * before can't have been formatted again.
 */
import { expect, it, vi } from 'vitest';
import type { SerializedTableFrame } from '../drumo/SerializedTableFrame';
import { RowMemory } from './RowMemory';

const CODE_WIDTH = 12;
const RECORD = 20;

/** Records of a code (12 bytes) and a price (8 bytes). */
function table(rows: [code: string, price: number][], column = 'MATCH'): SerializedTableFrame {
  // Buffer.alloc fills with zeros, so a code shorter than its 12 bytes is padded with them.
  const records = Buffer.alloc(RECORD * rows.length);
  rows.forEach(([code, price], row) => {
    records.write(code, row * RECORD);
    // The price of row 1 starts at byte 1 * 20 + 12 = 32.
    records.writeDoubleLE(price, row * RECORD + CODE_WIDTH);
  });
  const fields = [
    { name: 'ZOLTCODE', dataOffset: 0, fieldWidth: CODE_WIDTH },
    { name: column, dataOffset: CODE_WIDTH, fieldWidth: 8 },
  ];
  return {
    meta: { recordSize: RECORD, hasVField: false, fields },
    resultSet: { dataBuffer: new Uint8Array(records).buffer, recordCount: rows.length, recordSize: RECORD },
  } as unknown as SerializedTableFrame;
}

/** Formats by giving each row a fresh object, and reports which rows were asked for. */
function subscription() {
  const memory = new RowMemory();
  const asked = vi.fn();
  const push = (frame: SerializedTableFrame) =>
    memory.update(frame, async (changed) => {
      asked(changed);
      // Without a list the whole table is meant: three records give rows 0, 1 and 2.
      const rows = changed ?? Array.from({ length: frame.resultSet.recordCount }, (_, row) => row);
      return rows.map((row) => ({ row }));
    });
  return { push, asked };
}

it('formats only rows that changed, found by their security wherever they moved', async () => {
  const { push, asked } = subscription();
  const [a, b, c] = await push(table([['A.SH', 1], ['B.SH', 2], ['C.SH', 3]])); // prettier-ignore
  const moved = await push(table([['C.SH', 3], ['A.SH', 1.5], ['B.SH', 2], ['D.SH', 4]])); // prettier-ignore
  expect(asked).toHaveBeenLastCalledWith([1, 3]);
  // C.SH went from row 2 to row 0 with the same price, so toBe expects the very same object.
  expect(moved[0]).toBe(c);
  expect(moved[2]).toBe(b);
  expect(moved[1]).not.toBe(a);

  // Rows are gone and C.SH has moved, but no value is new: the formatter's count of calls must
  // stay at two.
  const again = await push(table([['A.SH', 1.5], ['C.SH', 3]])); // prettier-ignore
  expect(asked).toHaveBeenCalledTimes(2);
  expect(again).toEqual([moved[1], c]);
});

it('starts anew when the columns change or the formatter has failed', async () => {
  const { push, asked } = subscription();
  await push(table([['A.SH', 1]]));
  // The bytes are the same as before; only the name of the second column differs.
  await push(table([['A.SH', 1]], 'OPEN'));
  expect(asked).toHaveBeenCalledTimes(2);

  // A formatter that returns no row for one record makes the update fail. The same table must then
  // be formatted once more, not taken for known.
  const memory = new RowMemory();
  await expect(memory.update(table([['A.SH', 1]]), async () => [])).rejects.toThrow('could not be formatted');
  const format = vi.fn(async () => [{}]);
  await memory.update(table([['A.SH', 1]]), format);
  expect(format).toHaveBeenCalledOnce();
});
