import { textOf } from '~/app/base/records/read';
import { forAccount } from '~/app/net/forAccount';
import { reportGatewayCommand } from '~/market/data/api/reportGateway';
import { normalizeReportDate, parseReportNumber } from '~/market/data/api/reportValues';
import { commandCode } from '~/market/data/client/commandCode';
import { reportRows } from '../replyRows';

/** In trading days. */
export const brokerPeriods = [1, 5, 20, 60] as const;
export type BrokerPeriod = (typeof brokerPeriods)[number];
export const BROKERS = 10;

interface Broker {
  name: string;
  /** Ten thousands of shares, bought or sold. */
  valueWan: number;
}

export interface TopBrokers {
  updateDate: string;
  buy: Broker[];
  sell: Broker[];
}

export function parseTopBrokers(reply: unknown): TopBrokers {
  const rows = reportRows(reply, 'TOP_TEN_BROKERS_RESPONSE_FAILED', { leastColumns: 5 });
  const ofSide = (direction: string) =>
    rows
      .flatMap((cell) => {
        const shares = parseReportNumber(cell(4));
        if (textOf(cell(3)) !== direction || shares === undefined) return [];
        return { name: textOf(cell(2)), valueWan: Math.abs(shares) / 10_000 };
      })
      .slice(0, BROKERS);
  const date = rows.map((cell) => cell(0)).find((value) => textOf(value));
  return { updateDate: normalizeReportDate(date ?? ''), buy: ofSide('1'), sell: ofSide('-1') };
}

/** Who bought and who sold most of a Hong Kong share; their names in the reader's language. */
export const topBrokers = forAccount(
  (zoltCode: string, period: BrokerPeriod, language: string) => async (signal) => {
    const code = commandCode(zoltCode);
    if (!code.endsWith('.HK')) throw new Error('UNSUPPORTED_TOP_TEN_BROKERS_REQUEST');
    return parseTopBrokers(
      await reportGatewayCommand(
        `report name=Stock.Market.HKTopTenNetBuySellBrokers zoltCode=[${code}] period=[${period}] lan=${language.toUpperCase()}`,
        signal,
      ),
    );
  },
  { isOfToday: true },
);
