import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { deserializeTableFrame } from '../../drumo/frames/deserializeTableFrame';
import { tableFrame } from '../../drumo/frames/frameBytes.fixture';
import { serializeTableFrame } from '../../drumo/frames/serializeTableFrame';
import type { FormatResult } from '../FormatMessage';
import { formatWorker } from './formatWorker.fixture';

vi.hoisted(() => {
  globalThis.IS_LATER_BUILD = true;
});

beforeEach(() => {
  for (const method of ['log', 'warn', 'error'] as const) vi.spyOn(console, method).mockReturnValue();
});
afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

/** A table of single characters. */
function characters(...codes: number[]) {
  const bytes = tableFrame({ columns: [['KIND', 81, 1, 0]], records: codes.map((code) => [code]) });
  return serializeTableFrame(deserializeTableFrame(new Uint8Array(bytes), 0).frame!);
}

async function format(request: object): Promise<FormatResult> {
  const { ask } = formatWorker();
  await ask('init');
  return (await ask('format', { needFormatFields: [], ...request })).data as FormatResult;
}

it('shows characters, also where each takes two bytes', async () => {
  const codes = [0x41, 0, ...Array(2000).fill(0xe9)];
  const formatEx = { kind: { needOriginalValue: true } };
  const { data = [] } = await format({ serializedData: characters(...codes), formatEx });
  const cell = { updown: 0, tickupdown: 0, valueType: 0, invalid: 0, noaccess: 0 };
  expect(data.slice(0, 2)).toEqual([
    { kind: { ...cell, value: 'A', originalValue: 'A' } },
    { kind: { ...cell, value: '' } },
  ]);
  expect(new Set(data.slice(2).map(({ kind }) => `${kind.value}${kind.originalValue}`))).toEqual(
    new Set(['éé']),
  );
});

const LIMIT = 10_485_760;

it.each([
  ['refuses a table that is too large', LIMIT + 1, undefined, 1],
  ['formats the largest table', LIMIT, undefined, 0],
  ['formats rows of any table', LIMIT + 1, [0], 0],
])('%s', async (_name, bytes, rowIndexs, status) => {
  const table = characters(0x41);
  const serializedData = { ...table, resultSet: { ...table.resultSet, dataBuffer: new ArrayBuffer(bytes) } };
  const result = await format({ serializedData, rowIndexs });
  expect(result.status).toBe(status);
  if (status === 1)
    expect(result).toEqual({
      status,
      error: 'HQFormat 全量格式化输入超过安全阈值: dataBufferBytes=10485761, maxDataBufferBytes=10485760',
      rejectedByGuard: true,
    });
});
