import dayjs from 'dayjs';
import { textOf } from '~/app/base/records/read';
import { forAccount } from '~/app/net/forAccount';
import { reportGatewayCommand } from '~/market/data/api/reportGateway';
import { parseReportNumber } from '~/market/data/api/reportValues';
import { commandCode } from '~/market/data/client/commandCode';
import { reportRows } from '../replyRows';

/** The columns that a reader sees, with the end of each one's words. */
export const rewardPeriods = [
  ['changeNew', 'Latest'],
  ['changeWeek', 'ThisWeek'],
  ['changeMonth', 'ThisMonth'],
  ['change1M', '1M'],
  ['change3M', '3M'],
  ['change1Y', '1Y'],
  ['return3Y', '3Y'],
  ['return5Y', '5Y'],
  ['return10Y', '10Y'],
  ['returnBase', 'SinceBase'],
] as const;

const COLUMNS =
  'tradeDate changeNew changeWeek changeMonth change1M change3M change1Y return3Y return5Y return10Y returnBase volatility3Y volatility5Y volatility10Y turnover3Y turnover5Y turnover10Y sharpe3Y sharpe5Y sharpe10Y sharpeBase zoltCode shortName returnBaseStartDate sharpeBaseStartDate'.split(
    ' ',
  );

interface IndexRewards {
  name: string;
  /** Per cent, in the order of `rewardPeriods`. */
  returns: (number | undefined)[];
}

export function parseIndexRewards(reply: unknown): IndexRewards[] {
  const rows = reportRows(reply, 'INDEX_REWARDS_RESPONSE_FAILED').map((cell) => {
    const read = (column: string) => cell(COLUMNS.indexOf(column));
    return {
      code: textOf(read('zoltCode')),
      name: textOf(read('shortName')),
      returns: rewardPeriods.map(([column]) => parseReportNumber(read(column))),
    };
  });
  const known = rows.filter(({ code, name }) => code || name);
  // What stands between the index and its benchmark counts only by its code.
  return known.filter(({ code }, index) => code || index === 0 || index === known.length - 1);
}

/** Against the market's index; by year (0) or all together (1). */
export const indexRewards = forAccount(
  (zoltCode: string, type: 0 | 1, lan: string) => async (signal) => {
    const code = commandCode(zoltCode);
    if (!code) return [];
    return parseIndexRewards(
      await reportGatewayCommand(
        `report name=Kv9.Index.IndexReturnAndRisk3 zoltCode=[${code}] zoltCodeIC=[000300.SH] yearType=[${type}] lan=[${lan}] endDate=[${dayjs().format('YYYYMMDD')}] showcolumnname=[${COLUMNS.join(',')}]`,
        signal,
      ),
    );
  },
  { isOfToday: true },
);
