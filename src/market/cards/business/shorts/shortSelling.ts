/*
 * Turns a short selling reply into rows sorted by day, and works out a price axis for a list of
 * closes. The reply may hold a matrix of rows or thirteen named columns; both become rows of
 * cells, from which the same places are read. The two functions share no state.
 */
import { listOf, recordOf } from '~/app/base/records/read';
import { parseReportNumber } from '~/market/data/api/reportValues';
import { commandFindings, reportDay } from '../parts/commandFindings';

export interface ShortSellingRow {
  date: string;
  shortVolume: number;
  close: number;
  /** In per cent. */
  shortRatio: number;
}

/** The service names its columns by their places, from 1. */
const COLUMNS = Array.from({ length: 13 }, (_, place) => `col_${place + 1}`);

/** Whole days only, oldest first. */
export function parseShortSellingReply(reply: unknown): ShortSellingRow[] {
  const found = commandFindings(reply, '股票卖空数据请求失败');
  const columns = COLUMNS.map((name) => listOf(recordOf(found.Data)[name]));
  // Without a matrix, the columns are turned into as many rows as the longest one has cells;
  // shorter ones leave undefined there. Places count from 0, so cells[1] is col_2.
  const records = Array.isArray(found.reportBodyMatrix)
    ? found.reportBodyMatrix.map(listOf)
    : Array.from({ length: Math.max(...columns.map(({ length }) => length)) }, (_, row) =>
        columns.map((column) => column[row]),
      );
  return records
    .flatMap((cells) => {
      const date = reportDay(cells[1]);
      const [shortVolume, close, shortRatio] = [cells[2], cells[6], cells[11]].map(parseReportNumber);
      // One unreadable cell drops the whole row, but a parsed 0 stays.
      if (!date || shortVolume === undefined || close === undefined || shortRatio === undefined) return [];
      return { date, shortVolume, close, shortRatio };
    })
    .sort((a, b) => a.date.localeCompare(b.date));
}

const FACTORS = [0.01, 0.015, 0.02, 0.025, 0.03, 0.04, 0.05, 0.1, 0.12, 0.15, 0.2, 0.25, 0.3, 0.4, 0.5, 1];

/** Round bounds around all closes, with at least so many ticks; what is missing goes where there is less room. */
export function shortCloseAxisScale(closes: readonly number[], tickCount = 5) {
  if (!closes.length) return {};
  let [low, high] = [Math.min(...closes), Math.max(...closes)];
  if (low === high) {
    // Equal closes span nothing and would give no step: 20 becomes 18 to 22, and 0 becomes -1 to
    // 1.
    const reach = Math.abs(low) / 10 || 1;
    [low, high] = [low - reach, high + reach];
  }
  // Needs a tickCount of at least 2. Closes of 10 and 12.4 with 5 ticks give raw 0.6 and step 1,
  // so bounds of 10 and 13. That is one step short, and there is less room below, so min becomes
  // 9.
  const raw = (high - low) / (tickCount - 1);
  const magnitude = 10 ** Math.ceil(Math.log10(raw));
  const step = (FACTORS.find((factor) => factor >= raw / magnitude) ?? 1) * magnitude;
  let [min, max] = [Math.floor(low / step) * step, Math.ceil(high / step) * step];
  const missing = Math.max(0, tickCount - 1 - Math.round((max - min) / step));
  const [more, less] = [Math.ceil(missing / 2), Math.floor(missing / 2)];
  const isTightBelow = low - min <= max - high;
  min -= step * (isTightBelow ? more : less);
  max += step * (isTightBelow ? less : more);
  return { min, max, interval: (max - min) / Math.max(1, Math.round((max - min) / step)) };
}
