/*
 * Gathers all that the product page shows, apart from the trend line, into one BankProductDetail.
 * The loader checks the code, sends eleven requests at once and hands the replies to buildDetail,
 * which reads cells by column number and lets small helpers shape each section. Replies are
 * matched by position alone, so the requests, the Replies tuple and the indexes in buildDetail
 * must change together. The same builder, given empty replies, makes the placeholder.
 */
import { type Fields, textOf } from '~/app/base/records/read';
import type { ReadCell } from '~/market/cards/registry/replyRows';
import { toYmd } from '~/market/data/api/reportValues';
import { commandCode } from '~/market/data/client/commandCode';
import { callBankService } from '../bankService';
import { bankNumber, bankReportDate } from './bankFigures';
import { isSameType, runBankReport } from './runBankReport';

/**
 * A number is shown as an amount and a string as it stands, so the type of the value matters to
 * the introduction card.
 */
interface BankInfo {
  label: string;
  value: string | number | null;
}

export interface Allocation {
  name: string;
  /** Per cent of all assets, before and after one looks through funds at what they hold. */
  before: number | null;
  after: number | null;
  date: string;
}

export interface HoldingScale {
  date: string;
  name: string;
  /** Yuan. */
  amount: number;
}

interface Holding {
  date: string;
  name: string;
  type: string;
  ratio: number | null;
}

export interface TopHolding {
  name: string;
  amount: number | null;
  ratio: number | null;
  /**
   * In yuan, below zero when the holding shrank; null when unknown.
   */
  quarterChange: number | null;
  firstHoldingDate: string;
}

/** What a span of time brought, in per cent. */
export interface PeriodReturn {
  label: string;
  product: number | null;
  /** Products of the same type. */
  average: number | null;
}

export interface BankProductDetail {
  zoltCode: string;
  name: string;
  subtitle: string;
  /**
   * These returns come from the same row as `phase`, so the figures for three months, six months
   * and one year agree.
   */
  summary: {
    navDate: string;
    nav: number | null;
    benchmark: string;
    returns: Record<'month3' | 'month6' | 'year1' | 'year3' | 'since', number | null>;
  };
  phase: PeriodReturn[];
  /** The latest year first. */
  annual: PeriodReturn[];
  introduction: BankInfo[];
  strategy: string;
  /**
   * Fees and sales stay as raw fields; the cards pick and format them by name.
   */
  fees: Fields;
  sales: Fields;
  allocation: Allocation[];
  holdScale: HoldingScale[];
  holdings: Holding[];
  topHoldings: TopHolding[];
}

/** The quarter of that day and those before it, each by its last day. */
export const quarterEnds = (now: Date, count: number): string[] =>
  Array.from({ length: count }, (_, back) =>
    toYmd(new Date(now.getFullYear(), 3 * (Math.floor(now.getMonth() / 3) - back + 1), 0)),
  );

/**
 * Stands in for a missing row: each column reads as undefined, so the builders need no checks for
 * an absent reply.
 */
const noRow: ReadCell = () => undefined;
/**
 * The default applies when the list is empty.
 */
const firstOf = ([row = noRow]: ReadCell[]) => row;

function phaseReturns(product: ReadCell, average: ReadCell): PeriodReturn[] {
  // Places are column numbers in the returns report, and they don't follow the order of the
  // periods. The labels also serve as row keys in the table.
  const periods: [label: string, place: number][] = [
    ['近1周', 14],
    ['近1月', 13],
    ['近3月', 3],
    ['近6月', 4],
    ['近1年', 5],
  ];
  return periods.map(([label, place]) => ({
    label,
    product: bankNumber(product(place)),
    average: bankNumber(average(place)),
  }));
}

/**
 * Each year comes as separate rows for the product and its type; they are joined by label, and a
 * side without a row stays null.
 */
function annualReturns(rows: ReadCell[]): PeriodReturn[] {
  const years = new Map<string, PeriodReturn>();
  for (const row of rows) {
    const label = textOf(row(2));
    if (!label) continue;
    const year = years.get(label) ?? { label, product: null, average: null };
    // The computed key writes one side only, so the order of the two rows doesn't matter.
    years.set(label, { ...year, [isSameType(row) ? 'average' : 'product']: bankNumber(row(3)) });
  }
  // Labels are compared as numbers, which puts 2026 before 2025.
  return [...years.values()].sort((one, other) => Number(other.label) - Number(one.label));
}

/**
 * The size goes through bankNumber so that it arrives as a number and is formatted as an amount;
 * the other values are text.
 */
const introductionOf = (row: ReadCell): BankInfo[] => [
  { label: '产品全称', value: textOf(row(2)) },
  { label: '理财登记编码', value: textOf(row(0)) },
  { label: '发行机构自编简称', value: textOf(row(6)) },
  { label: '托管机构', value: textOf(row(7)) },
  { label: '产品成立日', value: bankReportDate(row(12)) },
  { label: '计划到期日', value: bankReportDate(row(13)) },
  { label: '产品期限', value: textOf(row(14)) },
  { label: '产品币种', value: textOf(row(16)) },
  { label: '最新规模', value: bankNumber(row(26)) },
];

/**
 * Only a name is required: a row with unreadable shares stays, with nulls in their place.
 */
const allocationOf = (rows: ReadCell[]): Allocation[] =>
  rows
    .map((row) => ({
      name: textOf(row(0)),
      before: bankNumber(row(2)),
      after: bankNumber(row(4)),
      date: bankReportDate(row(8)),
    }))
    .filter(({ name }) => name);

const holdScaleOf = (rows: ReadCell[]): HoldingScale[] =>
  rows.flatMap((row) => {
    // The chart needs all three, so a row lacking one is dropped. The test against null keeps an
    // amount of 0.
    const [date, name, amount] = [bankReportDate(row(0)), textOf(row(1)), bankNumber(row(2))];
    return date && name && amount !== null ? { date, name, amount } : [];
  });

/**
 * Unusable rows go before the cut, so they don't use up any of the ten places.
 */
const holdingsOf = (rows: ReadCell[]): Holding[] =>
  rows
    .map((row) => ({
      date: bankReportDate(row(0)),
      name: textOf(row(1)),
      type: textOf(row(2)),
      ratio: bankNumber(row(4)),
    }))
    .filter(({ date, name }) => date && name)
    .slice(0, 10);

/**
 * Commas are taken out of the names, and rows left without one are dropped before the first three
 * are taken.
 */
const topHoldingsOf = (rows: ReadCell[]): TopHolding[] =>
  rows
    .map((row) => ({
      name: textOf(row(2)).replace(/,/g, ''),
      amount: bankNumber(row(3)),
      ratio: bankNumber(row(4)),
      quarterChange: bankNumber(row(5)),
      firstHoldingDate: bankReportDate(row(6)),
    }))
    .filter(({ name }) => name)
    .slice(0, 3);

/** What each request has found, in the order in which `loadBankProductDetail` asks. */
type Replies = [
  basic: ReadCell[],
  returns: ReadCell[],
  introduction: ReadCell[],
  strategy: ReadCell[],
  annual: ReadCell[],
  allocation: ReadCell[],
  holdScale: ReadCell[],
  holdings: ReadCell[],
  topHoldings: ReadCell[],
  fees: Fields[],
  sales: Fields[],
];

/**
 * Works with any reply empty: lists come out empty, numbers null, and the name falls back from one
 * introduction column to the next and then to the code.
 */
function buildDetail(zoltCode: string, replies: Replies): BankProductDetail {
  const [, returns, , strategy, annual, allocation, holdScale, holdings, topHoldings] = replies;
  const [basic, introduction] = [firstOf(replies[0]), firstOf(replies[2])];
  // The returns report mixes the product's row with that of its type. If no row is the product's
  // own, the first one is used.
  const product = returns.find((row) => !isSameType(row)) ?? firstOf(returns);
  // No fallback to another row here, as the product's figures would then pass for the average.
  const average = returns.find(isSameType) ?? noRow;
  const numberAt = (place: number) => bankNumber(product(place));
  return {
    zoltCode,
    name: textOf(introduction(1)) || textOf(introduction(2)) || zoltCode,
    subtitle: [32, 15, 31]
      .map((place) => textOf(basic(place)))
      .filter(Boolean)
      .join(' | '),
    summary: {
      navDate: bankReportDate(basic(7)),
      nav: bankNumber(basic(8)),
      benchmark: textOf(basic(14)),
      returns: {
        month3: numberAt(3),
        month6: numberAt(4),
        year1: numberAt(5),
        year3: numberAt(7),
        since: numberAt(9),
      },
    },
    phase: phaseReturns(product, average),
    annual: annualReturns(annual),
    introduction: introductionOf(introduction),
    strategy: textOf(firstOf(strategy)(2)),
    fees: replies[9][0] ?? {},
    sales: replies[10][0] ?? {},
    allocation: allocationOf(allocation),
    holdScale: holdScaleOf(holdScale),
    holdings: holdingsOf(holdings),
    topHoldings: topHoldingsOf(topHoldings),
  };
}

/** Nothing is known yet. */
export const emptyBankProduct = (zoltCode: string): BankProductDetail =>
  buildDetail(zoltCode, [[], [], [], [], [], [], [], [], [], [], []]);

/** Everything about a product but its line; null for what can't be a code. What fails is empty. */
export async function loadBankProductDetail(
  zoltCode: string,
  now = new Date(),
): Promise<BankProductDetail | null> {
  // The commands below are built as text, so only a code that commandCode accepts goes into them.
  const code = commandCode(zoltCode);
  if (!code) return null;
  // The first quarter is the one `now` falls in, so its last day may still lie ahead. The scale
  // report gets all seven quarters, the holdings report the first two and the allocation report
  // the first.
  const [today, quarters] = [toYmd(now), quarterEnds(now, 7)];
  // All requests run together, since none needs another's reply. Promise.all keeps the order of
  // this list whichever reply comes first, and buildDetail depends on that order.
  const replies = await Promise.all([
    runBankReport(
      `Fund.BankFinancing.BankFinancingBasicInfo21 zoltCode=${code} showcolumnname=[all] endDate=${today}`,
    ),
    runBankReport(
      `Fund.BankFinancing.BankFinancingNetTable21 zoltCode=${code} showcolumnname=[all] endDate=${today} annualized=[0]`,
    ),
    runBankReport(
      `Kv9_2.BankFinancing.BaseInfo.BankFinancingProductIntroduction21 zoltCode=${code} showcolumnname=[all]`,
    ),
    runBankReport(`Kv9_2.BankFinancing.BaseInfo.BFInvestInfo21 zoltCode=${code} showcolumnname=[all]`),
    runBankReport(`Fund.BankFinancing.BFAnnualReturn21 zoltCode=${code} date=${today} showcolumnname=[all]`),
    // The service wants the date twice.
    runBankReport(
      `Kv5.BankFinancing.BankProductAssetAllocation21 zoltCode=[${code}] reportDate=[] showcolumnname=[all] type=[41] reportDate=[${quarters[0]}]`,
    ),
    runBankReport(
      `Kv9_2.BankFinancing.BankFinancingHoldScale21 zoltCode=[${code}] reportDates=[${quarters.join()}] sort=[0=asc,2=desc] showcolumnname=[all] type=[41]`,
    ),
    runBankReport(
      `Fund.BankFinancing.BFHeavHeldSubject22 zoltCode=[${code}] reportDate=[${quarters.slice(0, 2).join()}] showcolumnname=[all] type=[42]`,
    ),
    runBankReport(
      `Kv9_2.BankFinancing.BankFinancingHoldTop21 zoltCode=[${code}] topN=[3] showcolumnname=[all] type=[41]`,
    ),
    callBankService('Kv9.BankFinancing.BFBasicInfoPicker', { zoltCode: code, endDate: today }),
    callBankService('Kv9.BankFinancing.BFSaleInfoPicker.Get', { zoltCode: code }),
  ]);
  return buildDetail(code, replies);
}
