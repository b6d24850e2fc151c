import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { deserializeTableFrame } from '../drumo/frames/deserializeTableFrame';
import { i64, tableFrame, text, type Column } from '../drumo/frames/frameBytes.fixture';
import { serializeTableFrame } from '../drumo/frames/serializeTableFrame';
import type { TableResult } from '../drumo/WorkerMessage';
import type { FormattedRow } from '../hqformat/FormattedCell';
import { formatWorker } from '../hqformat/worker/formatWorker.fixture';
import type { FormatLink } from './startWorkers';
import { TableReader } from './TableReader';
import { WorkerLink } from './WorkerLink';

type Quote = [code: string, match: number, preclose: number];

const columns: Column[] = [
  ['ZOLTCODE', 82, 12, 0],
  ['MATCH', 18, 8, 12, 0, 2],
  ['PRECLOSE', 18, 8, 20, 0, 2],
];

const table = (quotes: Quote[], layout = columns): TableResult => {
  const records = quotes.map(([code, ...prices]) => [
    ...text(12, code),
    ...prices.flatMap((price) => i64(BigInt(Math.round(price * 1e8)))),
  ]);
  const { frame } = deserializeTableFrame(new Uint8Array(tableFrame({ columns: layout, records })), 0);
  const serializedData = serializeTableFrame(frame!, { transferBuffer: true });
  return { formatType: 'list', serializedData, success: true, errCode: 0, errInfo: '' };
};

let reader: TableReader;

beforeEach(async () => {
  vi.spyOn(console, 'warn').mockReturnValue();
  vi.spyOn(console, 'error').mockReturnValue();
  const { port, ask } = formatWorker();
  await ask('init');
  const link: FormatLink = new WorkerLink(port);
  reader = new TableReader({ hqEnable: true, needFormatFields: ['MATCH', 'PRECLOSE'] }, link, 'quotes');
  await reader.prepare("QVSELECT MATCH, PRECLOSE ZCODES ('A.SH')");
});

afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

async function push(quotes: Quote[], layout?: Column[]): Promise<FormattedRow[]> {
  const { data, error } = await reader.read(table(quotes, layout));
  expect(error).toBeUndefined();
  return data.content as FormattedRow[];
}

const shown = (rows: FormattedRow[]) =>
  rows.map(({ zoltcode, match, preclose }) => [zoltcode.value, match.value, match.updown, preclose.value]);

it('keeps rows that are as before, wherever they moved, and the other cells of a changed row', async () => {
  const [a, b, c] = await push([
    ['A.SH', 1, 1],
    ['B.SH', 2, 1],
    ['C.SH', 3, 4],
  ]);
  const next = await push([
    ['C.SH', 3, 4],
    ['A.SH', 0.5, 1],
    ['D.SH', 7, 7],
    ['B.SH', 2, 1],
  ]);
  expect(shown(next)).toEqual([
    ['C.SH', '3.00', -1, '4.00'],
    ['A.SH', '0.50', -1, '1.00'],
    ['D.SH', '7.00', 0, '7.00'],
    ['B.SH', '2.00', 1, '1.00'],
  ]);
  expect([next[0] === c, next[3] === b, next[1] === a]).toEqual([true, true, false]);
  expect(next[1].preclose).toBe(a.preclose);

  const fewer = await push([['B.SH', 2, 1]]);
  expect(fewer).toEqual([b]);
  expect(fewer[0]).toBe(b);
});
