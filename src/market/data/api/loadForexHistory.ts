import dayjs from 'dayjs';
import { listOf, recordOf } from '~/app/base/records/read';
import { commandCode } from '../client/commandCode';
import { reportGatewayCommand, requireReportTable } from './reportGateway';
import { toYmd } from './reportValues';

/** The closing rates of a currency pair on its last so many trading days: a column of dates, then one of values. */
export async function loadForexHistory(
  zoltCode: string,
  days: number,
): Promise<{ columns: { values: unknown[] }[] }> {
  const code = commandCode(zoltCode);
  if (!code) throw new Error('INVALID_FOREX_CODE');
  // Seven days have five of trading, and some of those are holidays.
  const start = dayjs().subtract(Math.ceil(days * 1.5) + 20, 'day');
  const reply = await reportGatewayCommand(
    `ZSD('${code}','s_dq_close','${toYmd(start.toDate())}','${toYmd(new Date())}')`,
  );
  const table = requireReportTable(reply, 'FOREX_HISTORY_FAILED');
  return {
    columns: listOf(table.columns).map((column) => ({
      values: listOf(recordOf(column).values).slice(-days),
    })),
  };
}
