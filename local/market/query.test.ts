import { beforeEach, expect, it } from 'vitest';
import { freezePrices, resetPrices } from './prices';
import { prepareQuery } from './query';

beforeEach(() => {
  resetPrices();
  freezePrices(true);
});

const read = (statement: string) => prepareQuery(statement).read();
const column = (statement: string, index = 0) => read(statement).rows.map((row) => row[index]);
const ascending = (values: unknown[]) =>
  values.every((value, index) => index === 0 || value! >= values[index - 1]!);

it.each([
  [
    'both quotes, unknown codes left out',
    `qvselect name zcodes ('600519.SH',"NOPE.SH","600000.SH")`,
    ['贵州茅台', '浦发银行'],
  ],
  [
    'a row window',
    `QVSELECT ROW 2 TO 2 ZOLTCODE ZCODES('600519.SH','600000.SH') LATENCY(500 MS)`,
    ['600000.SH'],
  ],
  [
    'English names',
    `QVSELECT NAME ZCODES('600519.SH') OPTION(LANGUAGE = 'EN') LATENCY(500 MS)`,
    ['Kweichow Moutai'],
  ],
  [
    'codes found by a statement',
    `QVSELECT NAME ZCODES (SELECT ZOLTCODE FROMCOORD ('{"Parameter":{"Key":"StockIndexSectors","Value":{"ZoltCode":"600519.SH"}}}') OPTION(SVC_NAME = 'GRS.Stock')) LATENCY(500 MS)`,
    ['食品饮料', '白酒指数'],
  ],
  [
    'the trading hours of a code',
    `select tradetimecode from quotestd.codebaseinfo collect('600519.SH') option(svc_name='x')`,
    ['CN'],
  ],
  [
    'one record by its key',
    `select tradeinfo, timezone from quotestd.tradetimeinfo where tradeid='CNF' option(svc_name='x')`,
    ['[D21:00-D23:00,T09:00-T10:15,T10:30-T11:30,T13:30-T15:00]'],
  ],
])('reads %s', (_name, statement, expected) => {
  expect(column(statement)).toEqual(expected);
});

it('ranks the members of a sector', () => {
  const rank = (order: string) =>
    column(
      `QVSELECT ROW 1 TO 8 CHANGERANGE ZSECTORS('1000017213000000') ORDER BY CHANGERANGE ${order}`,
    ) as number[];
  expect(ascending(rank('ASC'))).toBe(true);
  expect(ascending(rank('DESC').reverse())).toBe(true);
  expect(rank('DESC')).toHaveLength(8);
  expect(rank('DESC')[0]).toBeGreaterThan(rank('ASC')[0]);
});

it.each([
  ['minutes', 'HISDATE LAST TO LAST', 'minute', undefined],
  ['minutes of eleven days', 'HISDATE LAST -10 TO LAST', 'minute', undefined],
  ['days', 'ROW -1 TO -20', 'day KLINE_ARGS(day, 1, forward, 1)', 20],
  ['weeks', 'ROW -20 TO -1', 'day KLINE_ARGS (week, 1, forward)', 20],
  ['deals', 'ROW -255 TO -1', 'tick WHERE TURNOVER >= 0', 255],
])('gives the last %s, oldest first', (_name, range, table, count) => {
  const { rows } = read(`MDSELECT ${range} TIME, MATCH ZCODE '600519.SH' FROM ${table} LATENCY(500 MS)`);
  expect(ascending(rows.map(([time]) => time))).toBe(true);
  if (count !== undefined) expect(rows).toHaveLength(count);
});

it('keeps minutes inside the sessions of their days, and ends them at the present price', () => {
  const { columns, rows } = read(
    `MDSELECT HISDATE LAST -10 TO LAST TIME, MATCH ZCODE '600519.SH' FROM minute`,
  );
  expect(columns.map(({ name }) => name)).toEqual(['TIME', 'MATCH', 'HISDATE']);
  expect(new Set(rows.map(([, , day]) => day)).size).toBe(11);
  const clocks = rows.map(([time]) => new Date(Number(time)).toISOString().slice(11, 16));
  expect(
    clocks.filter((clock) => clock < '09:30' || clock > '15:00' || (clock > '11:30' && clock < '13:00')),
  ).toEqual([]);
  expect(rows[rows.length - 1][1]).toBe(column(`QVSELECT MATCH ZCODES('600519.SH')`)[0]);
});

it.each([
  ['DROP everything', 'unknown statement'],
  [`QVSELECT NAME ZCODES('600519.SH`, "can't read"],
  [`QVSELECT NONSENSE ZCODES('600519.SH')`, 'unknown column'],
  [`SELECT a FROM nowhere.atall`, 'unknown table'],
  [`QVSELECT NAME ZCODES('600519.SH') LATENCY(soon MS)`, 'number expected'],
])('refuses %s', (statement, reason) => {
  expect(() => prepareQuery(statement)).toThrow(reason);
});
