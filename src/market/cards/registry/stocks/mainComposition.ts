import { numberOf, textOf } from '~/app/base/records/read';
import { forAccount } from '~/app/net/forAccount';
import { normalizeReportDate, toYmd } from '~/market/data/api/reportValues';
import { commandCode } from '~/market/data/client/commandCode';
import { postCompanyCommand, postCompanyReport } from './postCompanyCommand';
import { cloudRows } from '../replyRows';

// What a company lives on: its sales by product, region and industry.

export type CompositionDimension = 'product' | 'region' | 'industry';
type CompositionMarket = 'cn' | 'hk' | 'us';

export const compositionDimensions: Record<CompositionMarket, readonly CompositionDimension[]> = {
  cn: ['product', 'region', 'industry'],
  hk: ['product', 'region'],
  us: ['product', 'region'],
};

/** By the code alone. */
export function compositionMarketOf(zoltCode: string): CompositionMarket | null {
  const [, exchange] = /\.([A-Z]+)$/.exec(zoltCode.trim().toUpperCase()) ?? [];
  if (exchange === 'HK') return 'hk';
  if (['O', 'N', 'A'].includes(exchange)) return 'us';
  return ['SH', 'SZ', 'BJ'].includes(exchange) ? 'cn' : null;
}

const SUBJECT_TYPES = { industry: 1, product: 2, region: 3 };
const ROOTS = {
  product: { id: 'D00001', names: ['产品', 'product'] },
  region: { id: 'D50001', names: ['地区', 'region'] },
};

interface CompositionItem {
  id: string;
  name: string;
  value: number;
  /** Of all items together: 0 to 1. */
  percent: number;
}

export interface Composition {
  reportDate: string;
  total: number;
  items: CompositionItem[];
}

interface Segment {
  date: string;
  parent: string;
  id: string;
  name: string;
  /** As it was sent: only one that is missing is replaced by another. */
  value: unknown;
  level: number | undefined;
  type: number | undefined;
  order: number | undefined;
}

function segmentsIn(reply: unknown): Segment[] {
  const rows = cloudRows(reply, {
    prefix: 'MAIN_COMPOSITION',
    // So the service says that there are none.
    isEmpty: (result, { RecordCount, TotalCount }) =>
      result.State === 9999 && result.CacheState === -403 && !RecordCount && !TotalCount,
  });
  return rows.map((cell) => ({
    date: normalizeReportDate(cell('ReportDate')),
    parent: textOf(cell('ParentSubjectId')),
    id: textOf(cell('CurrentSubjectId')),
    name: textOf(cell('CurrentSubjectName')),
    value: cell('SubjectValue'),
    level: numberOf(cell('SubjectLevel')),
    type: numberOf(cell('SubjectType')),
    order: numberOf(cell('InnerOrder')),
  }));
}

const REVENUE = /营业总收入|营业收入|总收入|revenue/i;

/** A segment may have rows of its own below it, one of which tells its sales. */
function salesOf(segment: Segment, period: Segment[]): unknown {
  const below = period.filter(({ parent }) => parent && parent === segment.id);
  const sales =
    below.find(({ id }) => id === '1') ??
    below.find(({ type }) => type === 1) ??
    below.find(({ name }) => REVENUE.test(name));
  return sales?.value ?? segment.value;
}

function partsOf(period: Segment[], market: CompositionMarket, dimension: CompositionDimension) {
  if (market !== 'hk')
    return {
      parts: period
        .filter(({ level }) => level === 1)
        .map((one) => ({ ...one, value: salesOf(one, period) })),
    };
  if (dimension === 'industry') return { parts: [] };
  const { id: rootId, names } = ROOTS[dimension];
  const tree = period.filter(({ type }) => type === 1);
  const root =
    tree.find(({ id }) => id === rootId) ??
    tree.find(({ level, name }) => level === 2 && names.includes(name.toLowerCase()));
  return { parts: root ? tree.filter(({ parent }) => parent === root.id) : [], total: numberOf(root?.value) };
}

/** The latest period in which somebody paid for something; null without any. */
export function parseComposition(
  reply: unknown,
  market: CompositionMarket,
  dimension: CompositionDimension,
): Composition | null {
  const segments = segmentsIn(reply);
  const dates = [...new Set(segments.map(({ date }) => date))].sort().reverse();
  for (const reportDate of dates) {
    const period = segments.filter(({ date }) => date === reportDate);
    const { parts, total } = partsOf(period, market, dimension);
    const items = parts
      .map(({ id, name, value, order }, position) => ({
        id: id || `${dimension}-${position}`,
        name,
        value: numberOf(value) ?? 0,
        order: order ?? position,
      }))
      .filter(({ name, value }) => name && value > 0)
      .sort((one, other) => one.order - other.order);
    const sum = items.reduce((all, { value }) => all + value, 0);
    if (items.length)
      return {
        reportDate,
        total: total ?? sum,
        items: items.map(({ id, name, value }) => ({ id, name, value, percent: value / sum })),
      };
  }
  return null;
}

const REPORTS = {
  cn: {
    name: 'Kv9_2.Stock.StructOfMainOper.SalesSegmentsWithProduct21',
    Sort: 'ReportDate=desc,SubjectType=asc,SubjectLevel=asc,CurrentSubjectId=asc',
  },
  us: {
    name: 'Kv9_2.Stock.Abroad.HKSalesSegmentsWithProduct21',
    Sort: 'ReportDate=desc,ReportType=asc,SubjectType=asc,SubjectLevel=asc,CurrentSubjectId=asc',
  },
};

/** Of the last three years. */
function askForSegments(
  ZoltCode: string,
  market: CompositionMarket,
  dimension: CompositionDimension | undefined,
  signal: AbortSignal,
) {
  const now = new Date();
  const first = { ZoltCode, IPO: 'all', RateFlag: 1 };
  const common = {
    ReportPeriod: 24,
    StartDate: toYmd(new Date(now.getFullYear() - 3, now.getMonth(), now.getDate())),
    EndDate: toYmd(now),
    Type: 1,
    ShowCurrency: 'CNY',
    Rate: 'CurrCurrency',
  };
  if (market === 'hk')
    return postCompanyCommand(
      'HKKv9.F.SalesSegmentsWithIndicator',
      {
        CommandID: 'Cloud:HKKv9:HKSalesSegmentsNew',
        ...first,
        Sort: 'ReportDate=desc,ReportType=asc,subjectType=asc,InnerOrder=asc',
        ...common,
        ValueType: '1',
        reportType: '1',
        isUseAnonymousSession: '1',
      },
      signal,
    );
  const { name, Sort } = REPORTS[market];
  return postCompanyReport(
    name,
    {
      ...first,
      Sort,
      ...common,
      SubJectType: SUBJECT_TYPES[dimension ?? 'product'],
      ...(market === 'us' && { reportType: '1' }),
      isOnlyFirstLevel: 1,
      isUseAnonymousSession: '1',
    },
    signal,
  );
}

/** In Hong Kong one reply holds both dimensions. */
const replies = forAccount(
  (code: string, market: CompositionMarket, dimension?: CompositionDimension) => async (signal) => {
    const reply = await askForSegments(code, market, dimension, signal);
    // What fails its check isn't kept, so that a retry asks again.
    segmentsIn(reply);
    return reply;
  },
  { isOfToday: true },
);

export const compositions = forAccount(
  async (zoltCode: string, dimension: CompositionDimension) => {
    const [code, market] = [commandCode(zoltCode), compositionMarketOf(zoltCode)];
    if (!code || !market) throw new Error('UNSUPPORTED_MAIN_COMPOSITION_MARKET_OR_DIMENSION');
    const reply = await replies.get(code, market, market === 'hk' ? undefined : dimension);
    return parseComposition(reply, market, dimension);
  },
  { isOfToday: true },
);
