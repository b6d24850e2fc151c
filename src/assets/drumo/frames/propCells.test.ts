import { expect, it, vi } from 'vitest';
import { deserializeTableFrame } from './deserializeTableFrame';
import { be16, be32, beBlock, beString, f32, f64, i64, tableFrame, u8 } from './frameBytes.fixture';
import { ResultSet } from './ResultSet';
import { serializeTableFrame } from './serializeTableFrame';

vi.hoisted(() => {
  globalThis.IS_LATER_BUILD = true;
});

const propsOf = (props: number[]) => {
  const { frame } = deserializeTableFrame(new Uint8Array(tableFrame({ columns: [], records: [], props })), 0);
  return serializeTableFrame(frame!).props;
};

it.each([
  ['a character', 81, [0x41], 0, 'A', 14, [0, 0]],
  ['a character above 127', 81, [0xe9], 1, 'é', 14, [0, 0]],
  ['no character', 81, [0], 2, '', 14, [0, 0]],
  ['a character without a byte', 81, [], 0, '', 14, [0, 0]],
  ['a whole number', 39, i64(5n), 3, '5', 4, [1, 0]],
  ['a number of another kind', 65, f32(1), 12, null, 7, [0, 1]],
  ['a list of times', 161, i64(0n), 15, [0], 13, [1, 1]],
] as const)('says of %s what its flag says', (_name, type, bytes, flag, value, fieldType, marks) => {
  const entry = [...beString('Some'), ...be16(type), ...be32(flag), ...beBlock([...bytes])];
  const [invalid, noaccess] = marks;
  expect(propsOf([...be32(1), ...u8(0), ...entry]).singleDayProps).toEqual({
    some: { value, invalid, noaccess, flag, type: fieldType },
  });
});

it('keeps the days in their order, each with its own flag', () => {
  const day = (date: number, flag: number) => [...be32(date), ...be32(flag), ...beBlock(f64(9.5))];
  const head = [...be32(1), ...u8(1), ...beString('PreClose'), ...be16(66), ...be32(2)];
  expect(propsOf([...head, ...day(20260106, 0), ...day(20260105, 3)]).multiDayProps).toEqual({
    preclose: [
      { date: 20260106, value: 9.5, invalid: 0, noaccess: 0, flag: 0, type: 5 },
      { date: 20260105, value: 9.5, invalid: 1, noaccess: 0, flag: 3, type: 5 },
    ],
  });
});

it('reads a column of characters as texts, one of small numbers as numbers', () => {
  const payload = tableFrame({
    columns: [
      ['KIND', 81, 1, 0],
      ['LEVEL', 33, 1, 1],
    ],
    records: [
      [0x41, 0x41],
      [0xe9, 0xe9],
      [0, 0],
    ],
  });
  const { frame } = deserializeTableFrame(new Uint8Array(payload), 0);
  const table = new ResultSet(frame!.meta, frame!.resultSet);
  expect(table.toJsonObject().rows).toEqual([['A', 65], ['é', -23], ['', 0]]); // prettier-ignore
});
