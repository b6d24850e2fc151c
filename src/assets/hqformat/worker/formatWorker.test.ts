import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { deserializeTableFrame } from '../../drumo/frames/deserializeTableFrame';
import {
  be32,
  be64,
  beBlock,
  f32,
  f64,
  i64,
  tableFrame,
  text,
  u16,
  u32,
  u8,
  type Column,
} from '../../drumo/frames/frameBytes.fixture';
import { serializeTableFrame } from '../../drumo/frames/serializeTableFrame';
import type { FormatResult } from '../FormatMessage';
import { formatWorker } from './formatWorker.fixture';

beforeEach(() => {
  for (const method of ['log', 'warn', 'error'] as const) vi.spyOn(console, method).mockReturnValue();
});

afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

async function started(missing?: string) {
  const worker = formatWorker(missing);
  expect(await worker.ask('init')).toMatchObject({ success: true, data: { success: true } });
  return worker;
}

/** A table as the market-data worker sends it, with one record for each list of bytes. */
function table(columns: Column[], records: number[][], more: { texts?: number[]; dict?: number[] } = {}) {
  const { frame } = deserializeTableFrame(new Uint8Array(tableFrame({ columns, records, ...more })), 0);
  return serializeTableFrame(frame!);
}

const prices = (...values: bigint[]) =>
  table([['MATCH', 18, 8, 0, 0, 2]], values.map((value) => i64(value * 1_000_000n))); // prettier-ignore

it('answers each request once, whatever state it is in', async () => {
  const { ask, fetched } = formatWorker();
  expect((await ask('init', { ping: true })).data).toEqual({ pong: true });
  expect(fetched).not.toHaveBeenCalled();
  const refused = { success: false, error: 'FormatManager 未初始化' };
  for (const type of ['format', 'preprocessSql', 'getHQTypeByCodeInfo', 'getBatchHQTypesByCodeInfo'])
    expect(await ask(type, {})).toMatchObject(refused);

  const [first, second] = await Promise.all([ask('init'), ask('init')]);
  expect(first).toMatchObject({ success: true, data: { success: true } });
  expect(second).toMatchObject({ success: false, error: '正在初始化中，请稍后重试' });
  expect((await ask('init')).data).toEqual({ success: true, cached: true });
  expect(await ask('ping')).toMatchObject({ success: false, error: '未知请求类型: ping' });
  expect(await ask('format')).toMatchObject({ success: false, error: '缺少格式化输入数据' });
  expect(await ask('getBatchHQTypesByCodeInfo', { items: 1 })).toMatchObject({
    error: '缺少 HQType 批量查询输入数据',
  });
});

it('starts again after a module that could not be loaded', async () => {
  const { ask } = formatWorker('wasm/HQFormatWasm.wasm');
  expect(await ask('init')).toMatchObject({ success: false, error: 'FormatManager 初始化失败' });
  await started();
});

it('does without any configuration when one file is missing, but not without the module', async () => {
  const { ask } = await started('config/FormatColumn.dat');
  const request = { serializedData: prices(1234n), hqEnable: true, needFormatFields: ['match'] };
  const { data } = await ask('format', request);
  expect((data as FormatResult).data).toMatchObject([{ match: { value: '12.34', valueType: 0 } }]);
  const { data: prepared } = await ask('preprocessSql', {
    sql: 'MDSELECT HISDATE LAST -5 TO LAST match ZCODE 1',
    hqEnable: true,
    needFormatFields: ['MATCH'],
  });
  expect(prepared).toMatchObject({ success: true, fields: ['match'], dependencies: { match: [] } });
});

/** 2026-01-05 09:31 in UTC+8. */
const OPENING = 0x2000019b8d7edc20n;
const WALL_CLOCK = Date.UTC(2026, 0, 5, 9, 31);

const quotes = table(
  [
    ['ZOLTCODE', 82, 10, 0],
    ['MATCH', 18, 8, 10, 0, 2, 80],
    ['PRECLOSE', 18, 8, 18, 0, 2],
    ['CHANGERANGE', 66, 8, 26, 0, 3],
    ['VOLUME', 39, 8, 34],
    ['TIME', 2, 8, 42],
    ['REMARK', 113, 12, 50],
    ['MARKET', 147, 4, 62],
    ['SPARK', 145, 14, 66, (5 << 16) | (3 << 8)],
  ],
  [
    [...text(10, '600000.SH'), ...i64(1_012_500_000n), ...i64(1_020_000_000n), ...f64(-0.735), ...i64(9_007_199_254_740_993n), ...i64(OPENING), ...i64(0n), ...u32(12), ...u32(4), ...u16(0), ...u16(0), ...text(10, ''), ...u8(0)],
    [...text(10, '0700.HK'), ...i64(0n), ...i64(5n), ...f64(0), ...i64(5n), ...i64(-1n), ...i64(8n), ...u32(9), ...u32(5), ...u16(1), ...u16(7), ...text(10, ''), ...u8(3)],
  ], // prettier-ignore
  { texts: text(12, '浦发银行'), dict: [...be32(1), ...be64(4n), ...beBlock(text(6, '上海'))] },
);

const format = async (request: object): Promise<FormatResult> => {
  const { ask } = await started();
  const { data } = await ask('format', { serializedData: quotes, hqEnable: true, ...request });
  return data as FormatResult;
};

it.each<[string, type: number, bytes: number[], texts?: number[]]>([
  ['a text', 82, text(8, '0.005')],
  ['a long text', 113, [...i64(0n), ...u32(5)], text(5, '0.005')],
  ['a number', 66, f64(0.005)],
  ['a short number', 65, f32(0.005)],
])('gives a price the decimals of a smallest step that is %s', async (_name, type, bytes, texts) => {
  const columns: Column[] = [
    ['MATCH', 18, 8, 0, 0, 2],
    ['MPM', type, bytes.length, 8],
  ];
  const serializedData = table(columns, [[...i64(28_500_000n), ...bytes]], { texts });
  const { data } = await format({ serializedData, needFormatFields: ['match'] });
  expect(data).toMatchObject([{ match: { value: '0.285' } }]);
});

it('formats what was asked for and reports everything else as it is', async () => {
  const needFormatFields = ['match', 'changerange', 'volume'];
  const formatEx = { volume: { needOriginalValue: true }, time: { valueType: 3 } };
  const { status, data } = await format({ needFormatFields, formatEx });
  expect(status).toBe(0);
  const cell = { updown: 0, tickupdown: 0, valueType: 0, invalid: 0, noaccess: 0 };
  expect(data![0]).toEqual({
    zoltcode: { ...cell, value: '600000.SH' },
    match: { ...cell, value: '10.13', updown: -1 },
    preclose: { ...cell, value: 10.2, valueType: 1 },
    changerange: { ...cell, value: '-0.73', updown: -1 },
    volume: { ...cell, value: '9007199254740992', originalValue: 9_007_199_254_740_993n },
    time: { ...cell, value: WALL_CLOCK / 1000, valueType: 3 },
    remark: { ...cell, value: '浦发银行' },
    market: { ...cell, value: '上海' },
    spark: { ...cell, value: { value: [], secNum: 3, secCapacity: 5 } },
  });
  // No price yet, a time that is none, a text that runs out of its area, a key without text, a damaged small chart.
  expect(data![1]).toMatchObject({
    match: { value: '', invalid: 1, updown: 0 },
    time: { value: '', invalid: 1 },
    remark: { value: '' },
    market: { value: '' },
    spark: { value: { value: [], secNum: 0, secCapacity: 0 } },
  });
});

it.each([
  [[1, 1, -1, 7], { status: 0, processedRowIndexs: [1], data: [{ zoltcode: { value: '0700.HK' } }] }],
  [[7, -3], { status: 1, error: '过滤后 rowIndexs 为空（所有索引都无效）' }],
])('formats the rows %j', async (rowIndexs, result) => {
  expect(await format({ rowIndexs, needFormatFields: [] })).toMatchObject(result);
});

it.each([
  ['without records', { dataBuffer: new ArrayBuffer(0) }, {}, 'dataBuffer 为空'],
  ['with fewer bytes than it claims', { dataBuffer: new ArrayBuffer(90) }, {}, 'dataBuffer 短于数据'],
  ['whose records reach into its texts', { recordCount: 3 }, {}, 'dataSize 短于记录'],
  ['whose last flag lies in the next record', {}, { recordSize: 80 }, 'recordSize 短于字段'],
  [
    'with a column before its records',
    {},
    { fields: quotes.meta.fields.map((field) => ({ ...field, dataOffset: -1 })) },
    'dataOffset 为负',
  ],
])('says why a table %s has no rows', async (_name, resultSet, meta, reason) => {
  const serializedData = {
    ...quotes,
    meta: { ...quotes.meta, ...meta },
    resultSet: { ...quotes.resultSet, ...resultSet },
  };
  expect(await format({ serializedData, needFormatFields: [] })).toEqual({ status: 0, data: [] });
  expect(JSON.stringify(vi.mocked(console.error).mock.calls)).toContain(`输入验证失败: ${reason}`);
});

it.each([
  ['600000.SH', '', 'cn'],
  ['600000.SH', '1|2|18', 'fund'],
  ['?', '2|99', 'hk'],
  ['USDCNY.EX', '', 'forex'],
])('knows the type of %s in the catalog "%s"', async (zoltcode, catalog, hqType) => {
  const { ask } = await started();
  expect((await ask('getHQTypeByCodeInfo', { zoltcode, catalog })).data).toEqual({ success: true, hqType });
  const items = [{ zoltcode, catalog }, { zoltcode: 'nothing known' }];
  expect((await ask('getBatchHQTypesByCodeInfo', { items })).data).toEqual({
    success: false,
    hqTypes: [hqType],
    error: 'HQType 批量查询结果数量不匹配',
  });
});
