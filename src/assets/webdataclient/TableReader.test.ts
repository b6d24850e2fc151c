/*
 * Runs TableReader against the quote-format worker's fixture, from the bytes of a frame to the
 * formatted rows. Each test pushes tables through one reader, whose memory carries over from push
 * to push, so the order of pushes is part of what is tested. The first two tests look at which
 * objects are kept and when a table is read anew; the last sends damaged frames between sound
 * ones.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { deserializeTableFrame } from '../drumo/frames/deserializeTableFrame';
import {
  damagedFrame,
  i64,
  tableFrame,
  text,
  type Column,
  type TableBytes,
} from '../drumo/frames/frameBytes.fixture';
import { serializeTableFrame } from '../drumo/frames/serializeTableFrame';
import type { TableResult } from '../drumo/WorkerMessage';
import type { FormattedRow } from '../hqformat/FormattedCell';
import { formatWorker } from '../hqformat/worker/formatWorker.fixture';
import type { FormatLink } from './startWorkers';
import { TableReader } from './TableReader';
import { WorkerLink } from './WorkerLink';

type Quote = [code: string, match: number, preclose: number];

/**
 * Widths and offsets must agree with the records that bytesOf writes: 12 bytes of code, then 8
 * bytes at 12 and 8 at 20, 28 in all.
 */
const columns: Column[] = [
  ['ZOLTCODE', 82, 12, 0],
  ['MATCH', 18, 8, 12, 0, 2],
  ['PRECLOSE', 18, 8, 20, 0, 2],
];

/**
 * Prices travel as whole numbers scaled by 1e8, so 1.5 becomes 150000000. Rounding comes first
 * because BigInt throws on a number with a fraction.
 */
const bytesOf = (quotes: Quote[]): TableBytes => ({
  columns,
  records: quotes.map(([code, ...prices]) => [
    ...text(12, code),
    ...prices.flatMap((price) => i64(BigInt(Math.round(price * 1e8)))),
  ]),
});

/** As the market-data worker hands it over. */
function result(bytes: number[]): TableResult {
  const { frame, errorCode, errorMessage } = deserializeTableFrame(new Uint8Array(bytes), 0);
  // A frame that can't be read gives null here and success false below, which the reader turns
  // into an error with empty content.
  const serializedData = frame ? serializeTableFrame(frame, { transferBuffer: true }) : null;
  return { formatType: 'list', serializedData, success: !!frame, errCode: errorCode, errInfo: errorMessage };
}

let reader: TableReader;

beforeEach(async () => {
  vi.spyOn(console, 'warn').mockReturnValue();
  vi.spyOn(console, 'error').mockReturnValue();
  const { port, ask } = formatWorker();
  await ask('init');
  const link: FormatLink = new WorkerLink(port);
  // The id makes this reader a subscription: while the layout stays the same, it sends the
  // formatter no new description and takes back changes only.
  reader = new TableReader({ hqEnable: true, needFormatFields: ['MATCH', 'PRECLOSE'] }, link, 'quotes');
  // Has to come before the first read, since it fetches the dependencies that go into the table's
  // description.
  await reader.prepare("QVSELECT MATCH, PRECLOSE ZCODES ('A.SH')");
});

afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

async function push(quotes: Quote[], more: Partial<TableBytes> = {}): Promise<FormattedRow[]> {
  // What is in "more" comes last and replaces what the quotes gave, so a test can bring its own
  // columns and records and pass no quotes.
  const { data, error } = await reader.read(result(tableFrame({ ...bytesOf(quotes), ...more })));
  // The reader reports a failure in its result instead of throwing, so without this check a failed
  // table would look like an empty one.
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
  // Against the first table, A.SH has a new price and D.SH is new, while C.SH and B.SH have only
  // moved.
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
  // Only the price of A.SH changed, so its row is a new object that still holds the old preclose
  // cell.
  expect(next[1].preclose).toBe(a.preclose);

  const fewer = await push([['B.SH', 2, 1]]);
  expect(fewer).toEqual([b]);
  expect(fewer[0]).toBe(b);
});

it('reads everything anew when the columns change, or long texts that no record shows', async () => {
  const [a] = await push([['A.SH', 1, 1]]);
  // The renamed column keeps its offset and width, so the record's bytes are the same and only the
  // description tells the tables apart.
  const renamed = columns.map((column): Column =>
    column[0] === 'MATCH' ? ['OPEN', 18, 8, 12, 0, 3] : column,
  );
  const [open] = await push([['A.SH', 1, 1]], { columns: renamed });
  expect(open).toMatchObject({ open: { value: 1 }, preclose: { value: '1.00' } });
  expect(open).not.toHaveProperty('match');

  const remark: Column[] = [columns[0], ['REMARK', 113, 12, 12]];
  // This 24-byte record is sent both times. Only the texts beside it differ, so comparing records
  // alone would show "old" twice.
  const record = [...text(12, 'A.SH'), ...i64(0n), 3, 0, 0, 0];
  const remarks = [];
  for (const texts of [text(3, 'old'), text(3, 'new')])
    remarks.push((await push([], { columns: remark, records: [record], texts }))[0].remark.value);
  expect(remarks).toEqual(['old', 'new']);
  expect(await push([['A.SH', 1, 1]])).toEqual([a]);
});

it('shows no wrong number, whatever happens to the frames in between', async () => {
  const before: Quote[] = [['A.SH', 1.5, 2], ['B.SH', 30, 20], ['C.SH', 0.25, 0.5]]; // prettier-ignore
  const after: Quote[] = [['B.SH', 31, 20], ['A.SH', 1.5, 2], ['D.SH', 4, 4]]; // prettier-ignore
  const sound = bytesOf(before);
  // Taken before any damaged frame has passed, as the measure for every later round.
  const expected = shown(await push(after));
  // An empty text says that there is no number.
  const known = new Set(['', '1.50', '2.00', '30.00', '20.00', '0.25', '0.50']);
  let accepted = 0;
  for (let seed = 1; seed <= 1000; seed += 1) {
    // Fills the memory with sound rows first, so that each damaged frame meets rows it could
    // spoil.
    await push(before);
    const { bytes, isVisible } = damagedFrame(tableFrame(sound), sound, seed);
    const { data } = await reader.read(result(bytes));
    // A refused table has empty content and doesn't count as accepted.
    if (isVisible && data.content.length > 0) {
      accepted += 1;
      for (const { match, preclose } of data.content as FormattedRow[])
        for (const cell of [match, preclose]) if (cell) expect(known, `seed ${seed}`).toContain(cell.value);
    }
    // Whether the damaged table was refused or accepted, the next sound one must come out right,
    // with no trace of it in the remembered rows.
    expect(shown(await push(after)), `after seed ${seed}`).toEqual(expected);
  }
  // Were nearly all damaged frames refused, the check of single cells would hardly run and the
  // test would prove little.
  expect(accepted).toBeGreaterThan(20);
});
