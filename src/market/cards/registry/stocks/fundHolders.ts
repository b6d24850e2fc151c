import dayjs from 'dayjs';
import { forAccount } from '~/app/net/forAccount';
import { reportGatewayCommand } from '~/market/data/api/reportGateway';
import { parseReportNumber } from '~/market/data/api/reportValues';
import { commandCode } from '~/market/data/client/commandCode';
import { postCompanyCommand } from './postCompanyCommand';
import { cloudRows, reportRows } from '../replyRows';

/** What funds held of a Hong Kong share at the end of a quarter. */
export interface FundHolders {
  /** 20240630. */
  reportDate: string;
  summary: Partial<Record<HoldingFigure, number>>;
}

export const holdingFigures = [
  'totalHeldSharesWan',
  'holdingFundCount',
  'floatingShareRatio',
  'totalHeldChangeWan',
  'holdingFundChangeCount',
  'disclosureToNowPctChange',
] as const;
export type HoldingFigure = (typeof holdingFigures)[number];

/** The ends of the last quarters that are over, newest first. */
export function recentQuarterEnds(now = new Date(), count = 6): string[] {
  const first = dayjs(now)
    .startOf('month')
    .subtract(dayjs(now).month() % 3, 'month');
  return Array.from({ length: Math.max(1, count) }, (_, index) =>
    first
      .subtract(3 * index, 'month')
      .subtract(1, 'day')
      .format('YYYYMMDD'),
  );
}

async function holdingsAt(StockCode: string, ReportDate: string, signal: AbortSignal) {
  const reply = await postCompanyCommand(
    'HKKv9.HeavyHoldingSummaryFundDetailSub',
    { CommandID: 'Cloud:HKKv9:HeavyHoldingSummaryFundDetailSub', ReportDate, StockCode },
    signal,
  );
  const [cell] = cloudRows(reply, { prefix: 'FUND_HOLDING' });
  return cell && Object.fromEntries(holdingFigures.map((name) => [name, parseReportNumber(cell(name))]));
}

/** The last day of the series that has a value. */
async function changeSince(code: string, start: string, signal: AbortSignal): Promise<number | undefined> {
  const end = dayjs().format('YYYYMMDD');
  const reply = await reportGatewayCommand(`ZSD('${code}','s_pq_pctchange','${start}','${end}')`, signal);
  return reportRows(reply, 'FUND_HOLDING_DISCLOSURE_RESPONSE_FAILED', { leastColumns: 3 })
    .map((cell) => parseReportNumber(cell(2)))
    .filter((value) => value !== undefined)
    .pop();
}

/** Of the newest quarter that has been disclosed; null without any. */
export const fundHolders = forAccount(
  (zoltCode: string) =>
    async (signal): Promise<FundHolders | null> => {
      const code = commandCode(zoltCode);
      if (!code.endsWith('.HK')) throw new Error('UNSUPPORTED_FUND_HOLDING_MARKET');
      for (const reportDate of recentQuarterEnds()) {
        const found = await holdingsAt(code, reportDate, signal);
        if (found) {
          // The others are worth seeing without it.
          const disclosureToNowPctChange = await changeSince(code, reportDate, signal).catch(() => undefined);
          return { reportDate, summary: { ...found, disclosureToNowPctChange } };
        }
      }
      return null;
    },
  { isOfToday: true, keeps: (found) => !found || found.summary.disclosureToNowPctChange !== undefined },
);
