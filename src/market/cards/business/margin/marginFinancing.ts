/*
 * Turns the service's reply on margin trading, which comes as columns, into rows by day and a
 * summary for one mode. columnsOf sorts replies into three kinds: failed or incomplete ones throw,
 * those with nothing to tell give null, and the rest give their columns. rowsOf then joins the
 * columns by place, and parseMarginReply takes the newest day and the sums from the rows. The rows
 * hold the figures of both modes; the mode only matters to the summary.
 */
import { type Fields, isRecord, recordOf } from '~/app/base/records/read';
import { parseReportNumber } from '~/market/data/api/reportValues';
import { cloudResults } from '~/market/data/api/cloudCommands';
import { reportDay } from '../parts/commandFindings';

/** Shares bought with borrowed money, or sold with borrowed shares. */
export type MarginMode = 'financing' | 'securities';

/** As the service names them, behind an underscore. */
const FIGURES = [
  'financingBoughtMoney',
  'financingPayMoney',
  'netBoughtMoney',
  'securitiesSell',
  'securitiesPay',
  'netSell',
  'financingMoney',
  'securitiesMoney',
  'securitiesLeft',
  'financingMoneyPercent',
  'securitiesMoneyPercent',
  'close',
] as const;

export type MarginRow = { date: string } & Partial<Record<(typeof FIGURES)[number], number>>;

export type MarginSummary = Partial<
  Record<'latestNet' | 'latestBought' | 'latestPaid' | 'net5' | 'net10' | 'net20', number>
>;

interface MarginParseResult {
  /** Oldest first. */
  rows: MarginRow[];
  hasData: boolean;
  summary: MarginSummary;
}

const FAILED = '融资融券数据请求失败';
const INCOMPLETE = '融资融券数据响应缺少有效列';
const DAYS = 21;

/**
 * Six digits and the suffix of their exchange: .SH after 60 or 68, .SZ after 00 or 30, .BJ after
 * 4, 8 or 9. A code without its suffix doesn't match.
 */
const A_SHARES = /^(?:(?:60|68)\d{4}\.SH|(?:00|30)\d{4}\.SZ|[489]\d{5}\.BJ)$/;

export const isAShareCode = (code: unknown): boolean =>
  A_SHARES.test(
    String(code ?? '')
      .trim()
      .toUpperCase(),
  );

/** The service fails in this one way when a share can't be traded on credit. */
const isNotTraded = ({ State, CacheState, IsTimeOut, Value }: Fields): boolean => {
  // All six marks must be there, so that any other failure is still told as an error.
  const { RecordCount, TotalCount, Object: found } = recordOf(Value);
  return (
    State === 9999 &&
    CacheState === -403 &&
    IsTimeOut === false &&
    RecordCount === 0 &&
    TotalCount === 0 &&
    found === null
  );
};

/** Null where there is nothing to tell. */
function columnsOf(reply: unknown): Fields | null {
  const results = cloudResults(reply);
  const [result] = results;
  if (recordOf(reply).State !== 0 || !result || result.IsTimeOut === true) throw new Error(FAILED);
  // Must come before the check of the result's own State, which is 9999 here and would throw.
  if (results.length === 1 && isNotTraded(result)) return null;
  if (result.State !== 0) throw new Error(FAILED);

  const { RecordCount, Object: found } = recordOf(result.Value);
  const { Data } = recordOf(found);
  const isEmpty = Data === undefined || (isRecord(Data) && !Object.keys(Data).length);
  if (RecordCount === 0 && (found === null || (isRecord(found) && isEmpty))) return null;

  const columns = recordOf(Data);
  // A column is whole when it has a cell for each record counted; a count that is no number asks
  // for none, so any array will do. The date must be whole, but of the figures one is enough.
  const isWhole = (name: string) => {
    const column = columns[`_${name}`];
    return Array.isArray(column) && column.length >= (Number(RecordCount) || 0);
  };
  if (!isWhole('date') || (Number(RecordCount) > 0 && !FIGURES.some(isWhole))) throw new Error(INCOMPLETE);
  return columns;
}

function rowsOf(columns: Fields): MarginRow[] {
  const cells = (name: string): unknown[] => {
    const column = columns[`_${name}`];
    return Array.isArray(column) ? column : [];
  };
  // Takes the first 21 days and turns them round at the end, which relies on the service sending
  // the newest first.
  const newest = cells('date').slice(0, DAYS);
  // A cell belongs to the date at the same place in its column, so no column may be filtered or
  // sorted before this.
  const rows = newest.map((date, day) => ({
    date: reportDay(date),
    ...Object.fromEntries(FIGURES.map((name) => [name, parseReportNumber(cells(name)[day])])),
  }));
  return rows.reverse();
}

/** The last three weeks of one way to trade on credit. */
export function parseMarginReply(reply: unknown, mode: MarginMode = 'financing'): MarginParseResult {
  const columns = columnsOf(reply);
  const rows = columns ? rowsOf(columns) : [];
  const [net, bought, paid] =
    mode === 'securities'
      ? (['netSell', 'securitiesSell', 'securitiesPay'] as const)
      : (['netBoughtMoney', 'financingBoughtMoney', 'financingPayMoney'] as const);
  /** One missing day makes a sum wrong. */
  const sumOf = (days: number) => {
    // With fewer rows than asked for, slice gives what there is, and the length check keeps three
    // days from passing as five.
    const values = rows.slice(-days).map((row) => row[net]);
    if (values.length < days) return undefined;
    // Once undefined, the sum stays so: 3, undefined, 2 gives undefined and not 5.
    return values.reduce(
      (sum, value) => (sum === undefined || value === undefined ? undefined : sum + value),
      0,
    );
  };
  // Undefined when there are no rows, which leaves the three latest figures undefined too.
  const latest = rows[rows.length - 1];
  return {
    rows,
    hasData: rows.some((row) => FIGURES.some((name) => row[name] !== undefined)),
    summary: {
      latestNet: latest?.[net],
      latestBought: latest?.[bought],
      latestPaid: latest?.[paid],
      net5: sumOf(5),
      net10: sumOf(10),
      net20: sumOf(20),
    },
  };
}
