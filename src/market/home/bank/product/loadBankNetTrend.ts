/*
 * Loads the net trend of a product and of its type for a chosen range. The report gives each line
 * its own rows, so rows of one day are merged into a single point by date, then sorted.
 */
import { textOf } from '~/app/base/records/read';
import { shiftMonthsClamped, toYmd } from '~/market/data/api/reportValues';
import { commandCode } from '~/market/data/client/commandCode';
import { bankNumber, bankReportDate } from './bankFigures';
import { isSameType, runBankReport } from './runBankReport';

/** What was earned from the start of a range up to a day, in per cent. */
export interface BankNetPoint {
  date: string;
  /**
   * Null when the report has no row or no readable number for that day.
   */
  product: number | null;
  /** Products of the same type. */
  benchmark: number | null;
  productName: string;
  benchmarkName: string;
}

export const TREND_RANGES = [
  { key: '3m', label: '近3月', months: 3 },
  { key: '6m', label: '近6月', months: 6 },
  { key: '1y', label: '近1年', months: 12 },
  { key: '3y', label: '近3年', months: 36 },
  { key: 'all', label: '成立以来', months: 120 },
] as const;

export type TrendRange = (typeof TREND_RANGES)[number]['key'];

/** By date, the earliest first; none for what can't be a code. */
export async function loadBankNetTrend(
  zoltCode: string,
  range: TrendRange = '1y',
  now = new Date(),
): Promise<BankNetPoint[]> {
  const code = commandCode(zoltCode);
  if (!code) return [];
  const months = TREND_RANGES.find(({ key }) => key === range)?.months ?? 12;
  // The range ends at `now`; an unknown key falls back to 12 months.
  const start = toYmd(shiftMonthsClamped(now, -months));
  const rows = await runBankReport(
    `Fund.BankFinancing.BankFinancingNetChart22 zoltCode=${code} type=[0] showcolumnname=[all] startDate=${start} endDate=${toYmd(now)}`,
  );
  const points = new Map<string, BankNetPoint>();
  for (const row of rows) {
    const date = bankReportDate(row(2));
    // Without a date a row has no place on the line.
    if (!date) continue;
    const point = points.get(date) ?? {
      date,
      product: null,
      benchmark: null,
      productName: '',
      benchmarkName: '',
    };
    const [name, value] = [textOf(row(1)), bankNumber(row(3))];
    // Each row fills only its own half, so the spread below keeps what the other line's row has
    // set, whichever comes first.
    const line = isSameType(row)
      ? { benchmark: value, benchmarkName: name }
      : { product: value, productName: name };
    points.set(date, { ...point, ...line });
  }
  // Dates in YYYY-MM-DD form sort correctly as text, and the map leaves no two alike.
  return [...points.values()].sort((one, other) => (one.date < other.date ? -1 : 1));
}
