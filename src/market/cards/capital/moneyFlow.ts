import dayjs from 'dayjs';
import { textOf } from '~/app/base/records/read';
import { beijingNow } from '~/app/base/text/dateLib';
import type { QuoteRow } from '~/assets/webdataclient/HalvoWebDataClient';
import { type ReportTable, reportGatewayCommand, requireReportTable } from '~/market/data/api/reportGateway';
import { parseReportNumber, toYmd } from '~/market/data/api/reportValues';
import { commandCode } from '~/market/data/client/commandCode';
import { quoteLiteral } from '~/market/data/client/quoteLiteral';
import { numberIn } from '~/market/data/trend/trendPoints';
import { mainFlow, parseCapitalFlow } from './capitalFlow';

/** One trading day. */
export interface MoneyFlowRow {
  /** "MM-DD". */
  date: string;
  /** What the largest orders brought in, less what they took out. */
  netFlow: number;
  close?: number;
}

interface SeriesPoint {
  date: string;
  value?: number;
}

/** Enough for sixty trading days. */
const WINDOW_DAYS = 120;

const DAY_MS = 86_400_000;
/** From here on numbers count seconds, not days. */
const LEAST_SECONDS = 100_000_000;
const MOST_SECONDS = 100_000_000_000;

/** "MM-DD" of a date in any of the ways in which series write it; "" for anything else. */
export function formatMoneyFlowDate(cell: unknown): string {
  const text = textOf(cell);
  const [, month, day] =
    /^\d{4}-?(\d\d)-?(\d\d)$/.exec(text) ?? /^\d{4}[-/.](\d{1,2})[-/.](\d{1,2})/.exec(text) ?? [];
  if (month) return `${month.padStart(2, '0')}-${day.padStart(2, '0')}`;
  const number = Number(text);
  if (number > 10_000 && number < 100_000)
    return new Date(Date.UTC(1899, 11, 30) + Math.trunc(number) * DAY_MS).toISOString().slice(5, 10);
  if (typeof cell !== 'number' || !(number >= LEAST_SECONDS && number < MOST_SECONDS)) return '';
  return new Date(Date.UTC(1904, 0, 1) + number * 1000).toISOString().slice(5, 10);
}

type Column = NonNullable<ReportTable['columns']>[number];

const isPresent = (value: unknown) => textOf(value) !== '';
const countNumbers = (values: readonly unknown[]) =>
  values.filter((value) => parseReportNumber(value) !== undefined).length;

/** Where the figures of a series stand. The first column holds its dates, which may be numbers as well. */
export function pickValueColumn(columns: readonly Column[]): number {
  const named = columns.findIndex(
    ({ values = [], dataType }, index) =>
      index > 0 && dataType === 'DOUBLE' && countNumbers(values.slice(0, 5)) > 0,
  );
  if (named > 0) return named;
  const likely = columns
    .map(({ values = [] }) => {
      const seen = values.filter(isPresent).slice(0, 10);
      return seen.length > 0 && countNumbers(seen) >= seen.length / 2;
    })
    .lastIndexOf(true);
  return likely > 0 ? likely : Math.min(2, columns.length - 1);
}

function parseSeriesReply(reply: unknown): SeriesPoint[] {
  const { columns = [] } = requireReportTable(reply, 'MONEY_FLOW_RESPONSE_FAILED');
  const values = columns[pickValueColumn(columns)]?.values ?? [];
  return (columns[0]?.values ?? [])
    .map((date, place) => ({ date: formatMoneyFlowDate(date), value: parseReportNumber(values[place]) }))
    .filter(({ date }) => date !== '');
}

function joinFlowWithClose(flows: readonly SeriesPoint[], closes: readonly SeriesPoint[]): MoneyFlowRow[] {
  const closeOn = new Map(closes.map(({ date, value }) => [date, value]));
  return flows.flatMap(({ date, value }) =>
    value === undefined ? [] : [{ date, netFlow: value, close: closeOn.get(date) }],
  );
}

/** The full days of the last months, oldest first. */
export async function loadMoneyFlow(zoltCode: string): Promise<MoneyFlowRow[]> {
  const code = commandCode(zoltCode);
  if (!code) throw new Error('UNSUPPORTED_MONEY_FLOW_REQUEST');
  const days = `'${toYmd(dayjs().subtract(WINDOW_DAYS, 'day').toDate())}','${toYmd(new Date())}'`;
  const load = async (command: string) => parseSeriesReply(await reportGatewayCommand(command));
  const [flows, closes] = await Promise.all([
    load(`ZSD('${code}','S_MFD_INFLOW_ML1',${days},'priceAdj=1') sort=[0=asc] outputencode=utf8`),
    // The flows are worth seeing without the line of prices.
    load(`ZSD('${code}','s_dq_close',${days},'Period=0','priceAdj=3')`).catch(() => []),
  ]);
  return joinFlowWithClose(flows, closes);
}

const COLUMNS = [1, 2].flatMap((size) => [`ZIND_L2_AMOUNT${size}_IN`, `ZIND_L2_AMOUNT${size}_OUT`]);

/** "MM-DD" in Beijing: flows are those of mainland securities, also where the reader sleeps while they are traded. */
const marketDay = () => beijingNow().format('MM-DD');

/** Whether the present day is still to come from the feed. */
export const lacksToday = (rows: readonly MoneyFlowRow[] = []): boolean =>
  rows.length > 0 && rows[rows.length - 1].date !== marketDay();

/** TIME tells which day the figures belong to: before the open they are still those of the last one. */
export const liveFlowStatement = (code: string): string =>
  `QVSELECT ROW 1 TO 1 MATCH, ${COLUMNS.join(', ')}, TIME ZCODES (${quoteLiteral(code)}) LATENCY(500 MS)`;

/**
 * Of the market's own clock, which is written as if it were UTC, in milliseconds or seconds. Some feeds tell only the
 * hour, which is today's.
 */
function dayOfFeed(time = 0): string {
  const digits = String(time).length;
  if (digits !== 13 && digits !== 10) return marketDay();
  return new Date(digits === 13 ? time : time * 1000).toISOString().slice(5, 10);
}

/** Nothing without any of the amounts. */
export function readLiveFlow(row: QuoteRow = {}): MoneyFlowRow | undefined {
  if (COLUMNS.every((column) => numberIn(row, column) === undefined)) return undefined;
  return {
    date: dayOfFeed(numberIn(row, 'TIME')),
    netFlow: mainFlow(parseCapitalFlow(row)).net,
    close: numberIn(row, 'MATCH'),
  };
}

/** The day that the feed tells of takes the place of the same one in the history, or follows it. */
export function withLiveFlow(rows: readonly MoneyFlowRow[], live?: MoneyFlowRow): readonly MoneyFlowRow[] {
  if (!live || !lacksToday(rows)) return rows;
  return [...rows.filter(({ date }) => date !== live.date), live];
}
