import { expect, it, vi } from 'vitest';
import { chartCellFlags } from './chartCellFlags';
import { deserializeTableFrame } from './deserializeTableFrame';
import {
  be16,
  be32,
  be64,
  beBlock,
  beString,
  damagedFrame,
  errorFrame,
  f32,
  f64,
  i64,
  tableFrame,
  text,
  u16,
  u32,
  u8,
  type Column,
  type TableBytes,
} from './frameBytes.fixture';
import { ResultSet } from './ResultSet';
import { serializeTableFrame } from './serializeTableFrame';

vi.spyOn(console, 'warn').mockImplementation(() => {});
vi.spyOn(console, 'error').mockImplementation(() => {});

/** 2026-01-05 09:31 in UTC+8. */
const OPENING = 0x2000019b8d7edc20n;

const quotes: TableBytes = {
  columns: [
    ['ZOLTCODE', 82, 10, 0],
    ['MATCH', 18, 8, 10],
    ['VOLUME', 39, 8, 18],
    ['CHANGERANGE', 66, 8, 26],
    ['TURNRATE', 65, 4, 34],
    ['STATUS', 38, 4, 38],
    ['LEVEL', 33, 1, 42],
    ['TRADETIME', 2, 8, 43],
    ['NAME', 113, 12, 51],
    ['MARKET', 147, 4, 63],
    ['Odd ', 99, 0, 67],
    ['SPARK', 145, 14, 67, (5 << 16) | (3 << 8)],
    ['MPM', 82, 12, 81],
  ],
  records: [
    [
      ...text(10, '600000.SH'),
      ...i64(1_012_000_000n),
      ...i64(-9_007_199_254_740_993n),
      ...f64(-1.25),
      ...f32(0.5),
      ...u32(-3),
      ...u8(-1),
      ...i64(OPENING),
      ...i64(0n),
      ...u32(12),
      ...u32(4),
      ...text(14, ''),
      ...text(12, '0.01'),
    ],
    [
      ...text(10, '0700.HK'),
      ...i64(47_000_000_000n),
      ...i64(5n),
      ...f64(0),
      ...f32(0),
      ...u32(0),
      ...u8(1),
      ...i64(0n),
      ...i64(8n),
      ...u32(9),
      ...u32(5),
      ...u16(1),
      ...u16(7),
      ...text(10, ''),
      ...text(12, '0.001'),
    ],
  ],
  texts: text(12, '浦发银行'),
  dict: [...be32(1), ...be64(4n), ...beBlock(text(8, '上海\0x'))],
};

const read = (...frames: number[][]) => new Uint8Array(frames.flat());

function rows(payload: Uint8Array<ArrayBuffer>, offset = 0) {
  const { frame } = deserializeTableFrame(payload, offset);
  return frame && new ResultSet(frame.meta, frame.resultSet, frame.dict).toJsonObject();
}

it('reads every kind of cell', () => {
  expect(rows(read(tableFrame(quotes)))).toEqual({
    headers: quotes.columns.map(([name]) => name.trim()),
    rows: [
      [
        '600000.SH',
        10.12,
        -9_007_199_254_740_993n,
        -1.25,
        0.5,
        -3,
        -1,
        '2026-01-05 09:31:00',
        '浦发银行',
        '上海',
        'UNKNOWN',
        { value: [], secNum: 3, secCapacity: 5 },
        '0.01',
      ],
      // A text that runs out of its area, a key without text, a small chart whose sizes disagree.
      ['0700.HK', 470, 5n, 0, 0, 0, 1, '1970-01-01 00:00:00', '', '', 'UNKNOWN', null, '0.001'],
    ],
  });
});

it('keeps the cursor where it was when a row is outside the table', () => {
  const { frame } = deserializeTableFrame(read(tableFrame(quotes)), 0);
  const table = new ResultSet(frame!.meta, frame!.resultSet, frame!.dict);
  expect([table.getInt(5), table.getLong(2), table.getString(0)]).toEqual([0, 0n, '']);
  expect([table.next(), table.next(), table.next(), table.seek(0), table.seek(3)]).toEqual([
    true,
    true,
    false,
    false,
    false,
  ]);
  expect([table.curRow, table.getString(table.getColumnIndex('zoltCode')), table.getInt(99)]).toEqual([
    2,
    '0700.HK',
    0,
  ]);
  expect([table.first(), table.curRow]).toEqual([true, 1]);
});

it('hands a page the packed records, and exact properties', () => {
  const single = (name: string, type: number, value: number[]) => [
    ...beString(name),
    ...be16(type),
    ...be32(0),
    ...beBlock(value),
  ];
  const props = [
    ...be32(3),
    ...u8(0),
    ...single('TotalShares', 39, i64(9_007_199_254_740_993n)),
    ...single('Sessions', 161, [...i64(OPENING), ...i64(OPENING)]),
    ...single('Title', 82, text(6, '日线')),
  ];
  const { frame } = deserializeTableFrame(read(tableFrame({ ...quotes, props })), 0);
  const wall = Date.UTC(2026, 0, 5, 9, 31);

  expect(serializeTableFrame(frame!, { propsLtcTimeZoneMode: 'ltcLocal' }).props).toEqual({
    isMultiDayProp: false,
    singleDayProps: { totalshares: '9007199254740993', sessions: [wall, wall], title: '日线' },
  });
  const page = serializeTableFrame(frame!, { transferBuffer: true });
  expect(page.props.singleDayProps?.sessions).toEqual([wall - 8 * 3_600_000, wall - 8 * 3_600_000]);
  expect(page).toMatchObject({ totalRecords: 900, rowBegin: 3, appendChangeRows: -2, queryTime: 12 });
  expect(page.resultSet.dataBuffer).toBe(frame!.resultSet.dataBuffer);
  expect(page.resultSet.dataBuffer.byteLength).toBe(2 * 93 + 12);
});

it('gathers the flags of all cells, record after record', () => {
  const columns: Column[] = [0, 1, 2].map((index) => [`C${index}`, 33, 1, index, 0, 0, 3 + index]);
  const records = [
    [1, 2, 3, 0xff, 0x80, 0],
    [4, 5, 6, 7, 0xff, 1],
  ];
  const { frame } = deserializeTableFrame(read(tableFrame({ columns, records })), 0);
  expect(Array.from(chartCellFlags(frame!))).toEqual([0, 128, 0, 7, 0, 1]);
});

it('reads properties of several days', () => {
  const day = (date: number, value: number) => [...be32(date), ...be32(0), ...beBlock(f64(value))];
  const props = [
    ...be32(1),
    ...u8(1),
    ...beString('PreClose'),
    ...be16(66),
    ...be32(2),
    ...day(20260105, 9.5),
    ...day(20260106, 9.7),
  ];
  const { frame } = deserializeTableFrame(read(tableFrame({ columns: [], records: [], props })), 0);
  expect(serializeTableFrame(frame!).props).toEqual({
    isMultiDayProp: true,
    multiDayProps: {
      preclose: [
        { date: 20260105, value: 9.5 },
        { date: 20260106, value: 9.7 },
      ],
    },
  });
});

it.each([
  ['other bytes', read([1, 2, 3, 4, 5, 6, 7, 8]), [0, 0, 100001, 'magicCode error']],
  ['a few last bytes', read([0xef, 0x78]), [0, 0, 100001, 'magicCode error']],
  ['a frame that goes on', read(errorFrame(5, 12291)).slice(0, -1), [18, 0, 100002, 'total_len too big']],
  ["the gateway's error", read(errorFrame(5, 12291, '语法')), [24, 5, 12291, '语法']],
  ['an error without text', read(errorFrame(5, 12291)), [18, 5, 12291, '']],
])('reports %s', (_name, payload, [totalLength, subId, errorCode, errorMessage]) => {
  expect(deserializeTableFrame(payload, 0)).toEqual({ totalLength, subId, errorCode, errorMessage });
});

it("refuses a number over another's flag", () => {
  const columns: Column[] = [
    ['MPM', 82, 7, 0, 0, 0, 7],
    ['LEVEL', 33, 1, 7],
  ];
  const { errorCode } = deserializeTableFrame(read(tableFrame({ columns, records: [text(8, '0.001')] })), 0);
  expect(errorCode).toBe(100003);
});

it('reads records whose bytes between the columns are filled', () => {
  const records = [[...text(4, 'A'), 0x40, 0xcd, 0xcd, 0xcd]];
  expect(rows(read(tableFrame({ columns: [['NAME', 82, 4, 0]], records })))?.rows).toEqual([['A']]);
});

it('finds the second frame behind the first', () => {
  const payload = read(tableFrame(quotes), errorFrame(9, 3, 'no'));
  const { totalLength } = deserializeTableFrame(payload, 0);
  expect(deserializeTableFrame(payload, totalLength)).toMatchObject({ subId: 9, errorCode: 3 });
});

it('shows no number of a damaged frame that the sound one did not hold in that column', () => {
  const sound = tableFrame(quotes);
  const whole = rows(read(sound))!;
  let refused = 0;
  for (let seed = 1; seed <= 3000; seed += 1) {
    const { bytes, isVisible } = damagedFrame(sound, quotes, seed);
    const got = rows(read(bytes));
    if (!got) refused += 1;
    if (!got || !isVisible) continue;
    got.headers.forEach((name, column) => {
      const known = whole.headers.indexOf(name);
      if (known < 0) return;
      const numbers = whole.rows.map((row) => row[known]).concat(0, 0n);
      for (const row of got.rows) {
        const value = row[column];
        // MPM tells how many decimals the prices show.
        if (typeof value === 'number' || typeof value === 'bigint' || name === 'MPM')
          expect(numbers, `seed ${seed}`).toContain(value);
      }
    });
  }
  expect(refused).toBeGreaterThan(1500);
});
