import { recordOf, textOf } from '~/app/base/records/read';
import { forAccount } from '~/app/net/forAccount';
import { type ReadCell, reportRows } from '~/market/cards/registry/replyRows';
import { reportGatewayCommand, reportLanguage } from '~/market/data/api/reportGateway';
import { commandCode } from '~/market/data/client/commandCode';
import type { FundPeriod } from '../quote/SecurityQuote';

// What funds are worth, how they did, and in which words one speaks of them.

interface FundPriceCardData {
  latestNav: number | null;
  /** Per cent. */
  growthRate: number | null;
  change: number | null;
  cumulativeNav: number | null;
  preLatestNav: number | null;
  navDate: string;
}

type FundPeriodReturns = Record<FundPeriod, number | null> & { navDate: string };

/** What the reports write in place of a number that is missing. */
const NO_NUMBER = 65_535;

function fundReportNumber(value: unknown): number | null {
  const number = textOf(value) ? Number(value) : Number.NaN;
  return Math.abs(number) < 1e100 && number !== NO_NUMBER ? number : null;
}

const DAY_MS = 86_400_000;

/** "2024-01-31" of a written date and of a day count as spreadsheets have it; "" for anything else. */
export function toReportDate(value: unknown): string {
  const text = textOf(value);
  if (/^\d{8}$/.test(text)) return text.replace(/(....)(..)(..)/, '$1-$2-$3');
  if (/^\d{4}-\d{2}-\d{2}/.test(text)) return text.slice(0, 10);
  const days = fundReportNumber(value);
  const date = new Date(Date.UTC(1899, 11, 30) + (days ?? Number.NaN) * DAY_MS);
  return Number.isNaN(date.getTime()) ? '' : date.toISOString().slice(0, 10);
}

async function fundRows(
  zoltCode: string,
  command: (code: string) => string,
  failure: string,
  signal: AbortSignal,
) {
  const code = commandCode(zoltCode);
  if (!code) return [];
  const reply = await reportGatewayCommand(command(code), signal);
  if (recordOf(reply).code !== 0) throw new Error(textOf(recordOf(reply).message) || failure);
  return reportRows(reply, failure);
}

const PRICE_COLUMNS = [
  '_lastestNetValue',
  '_lastestRatio',
  '_accumulatedNetValue',
  '_date',
  '_preLastestNetValue',
];

/** A reply without the column's name has it at its place in the command. */
const named = (cell: ReadCell, name: string) => cell(name, PRICE_COLUMNS.indexOf(name));

const priceCards = forAccount(
  (zoltCode: string) =>
    async (signal): Promise<FundPriceCardData> => {
      const [cell = () => null] = await fundRows(
        zoltCode,
        (code) =>
          `report name=Kv5.Handicap.FundInfo21 zoltCode=[${code}] ShowColumnName=[${PRICE_COLUMNS.join(',')}]`,
        'FUND_PRICE_CARD_REPORT_FAILED',
        signal,
      );
      const number = (name: string) => fundReportNumber(named(cell, name));
      const [latestNav, growthRate] = [number('_lastestNetValue'), number('_lastestRatio')];
      return {
        latestNav,
        growthRate,
        change: latestNav === null || growthRate === null ? null : (growthRate / 100) * latestNav,
        cumulativeNav: number('_accumulatedNetValue'),
        preLatestNav: number('_preLastestNetValue'),
        navDate: toReportDate(named(cell, '_date')),
      };
    },
  { minutes: 10 },
);

/** Where the report has each period; the eleventh column isn't for us. */
const PERIOD_COLUMNS: Record<FundPeriod, number> = {
  oneMonth: 3,
  threeMonth: 4,
  sixMonth: 5,
  oneYear: 6,
  threeYear: 7,
  fiveYear: 8,
  sinceInception: 9,
  annualizedReturn: 10,
  ytd: 12,
};

const periodReturns = forAccount(
  (zoltCode: string, language: string) =>
    async (signal): Promise<FundPeriodReturns> => {
      const [cell = () => null] = await fundRows(
        zoltCode,
        (code) =>
          `report name=Misc.QuotationImprove.FundPositionInfo24 zoltCode=[${code}] ShowColumnName=[all] lan=${language}`,
        'FUND_PERFORMANCE_REPORT_FAILED',
        signal,
      );
      const periods = Object.entries(PERIOD_COLUMNS).map(([period, column]) => [
        period,
        fundReportNumber(cell(column)),
      ]);
      return {
        ...(Object.fromEntries(periods) as Record<FundPeriod, number | null>),
        navDate: toReportDate(cell(2)),
      };
    },
  { minutes: 10 },
);

const tags = forAccount((zoltCode: string, language: string) => async (signal): Promise<string[]> => {
  const rows = await fundRows(
    zoltCode,
    (code) => `report name=Kv5.Handicap.FundTag21 zoltCode=[${code}] showColumnName=[all] lan=${language}`,
    'FUND_TAG_REPORT_FAILED',
    signal,
  );
  return rows.flatMap((cell) => [textOf(cell(17)), textOf(cell(18))]).filter(Boolean);
});

interface OfFund {
  zoltCode: string;
}

/** Nothing when the report fails; it is asked for again the next time. */
export const loadFundPriceCard = ({ zoltCode }: OfFund): Promise<FundPriceCardData | null> =>
  priceCards.get(zoltCode).catch(() => null);

export const loadFundPeriodReturns = ({ zoltCode }: OfFund): Promise<FundPeriodReturns | null> =>
  periodReturns.get(zoltCode, reportLanguage()).catch(() => null);

export const loadFundTags = ({ zoltCode }: OfFund): Promise<string[]> =>
  tags.get(zoltCode, reportLanguage()).catch(() => []);
