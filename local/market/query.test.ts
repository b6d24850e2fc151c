import { beforeEach, expect, it } from 'vitest';
import { fixPrice, freezePrices, resetPrices } from './prices';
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
  [
    'a table with a "/" in its name, for one code',
    `SELECT * FROM QuoteData.PageWAC/count FIXED '0700.HK' OPTION(SVC_NAME = 'Halvo.QuoteDataNew')`,
    ['0700.HK'],
  ],
  [
    'the members of an index by its GUID',
    `QVSELECT NAME ZSECTORS('1000884076000000') ORDER BY ZOLTCODE ASC`,
    ['泸州老窖', '五粮液', '贵州茅台', '山西汾酒'],
  ],
  ['the GUID of an index', `QVSELECT ROW 1 TO 1 GUID ZCODES('884076.QZ')`, ['1000884076000000']],
  [
    'the indices of a market, then the shares that are offered with them',
    `QVSELECT ROW 1 TO 31 ZOLTCODE ZSECTORS('1000040976000000') LATENCY(500 MS)`,
    ['HSI.HI', 'HSCEI.HI', 'HSTECH.HI', 'HSBIO.HI', '0700.HK', '9988.HK', '3690.HK'],
  ],
  ['a place in the catalog', `QVSELECT NAME ZSECTORS('1|1|1|1|1|19')`, ['天弘余额宝货币']],
])('reads %s', (_name, statement, expected) => {
  expect(column(statement)).toEqual(expected);
});

it('reads what a coordinator knows of an object, the latest rows in order of time', () => {
  const payload =
    '{"InstanceID":"1426","Operation":"Query","Object":"News","Parameter":{"ZoltCode":"600000.SH"}}';
  const dates = column(
    `SELECT ROW -20 TO -1 date, * FROMCOORD ('${payload}') ORDER BY date ASC OPTION(SVC_NAME = 'News.Kv5') LATENCY(500 MS)`,
  );
  expect(dates).toHaveLength(20);
  expect(ascending(dates)).toBe(true);
});

it('moves an industry index by the weighted change of its members', () => {
  fixPrice('600519.SH', 1500);
  const [[index, previous]] = read(`QVSELECT MATCH, PRECLOSE ZCODES('884076.QZ')`).rows as number[][];
  const members = read(`QVSELECT MATCH, PRECLOSE, TOTALCAPITAL ZSECTORS('884076.QZ')`).rows as number[][];
  const worth = (price: 0 | 1) => members.reduce((sum, member) => sum + member[price] * member[2], 0);
  expect(index / previous).toBeCloseTo(worth(0) / worth(1), 5);
  const before = index;
  fixPrice('600519.SH', 1600);
  expect(column(`QVSELECT MATCH ZCODES('884076.QZ')`)[0]).toBeGreaterThan(before);
});

it.each(['TURNOVER', 'VOLUME'])('trades on the whole market what both exchanges trade: %s', (figure) => {
  const [all, shanghai, shenzhen] = column(
    `QVSELECT ${figure} ZCODES('881001.QZ','000001.SH','399001.SZ')`,
  ) as number[];
  expect(all).toBe(shanghai + shenzhen);
});

it.each(['600519.SH', '000001.SH', '884076.QZ'])('splits the turnover of %s by kinds of orders', (code) => {
  const sizes = [1, 2, 3, 4].map((size) => `ZIND_L2_AMOUNT${size}_IN, ZIND_L2_AMOUNT${size}_OUT`).join();
  const [[turnover, net, ...amounts]] = read(`QVSELECT TURNOVER, NETTURNOVER, ${sizes} ZCODES('${code}')`)
    .rows as number[][];
  expect(amounts.reduce((sum, amount) => sum + amount)).toBe(turnover);
  expect(amounts.reduce((sum, amount, index) => sum + (index % 2 ? -amount : amount))).toBe(net);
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
