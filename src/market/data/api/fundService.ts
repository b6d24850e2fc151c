import { type Fields, isRecord, listOf, numberOf, recordOf, textOf } from '~/app/base/records/read';
import { fundServiceOrigin } from '~/app/base/settings';
import { requestOther } from '~/app/net/requestLayer';
import { resolveSessionId } from '~/app/net/resolveSessionId';
import { withSessionRetry } from '~/app/net/sessionRecovery';
import { reportLanguage } from './reportGateway';

// The fund house's own service: what it recommends, and how its indices have done.

async function send(path: string, params: object, source: Record<string, string>): Promise<unknown> {
  const sessionId = resolveSessionId();
  if (!sessionId) throw new Error('FUND_SESSION_MISSING');
  return requestOther({
    url: `${fundServiceOrigin}/zfgft${path}`,
    method: 'POST',
    params,
    headers: {
      'Content-Type': 'application/json',
      ...source,
      Authorization: sessionId,
      'X-Csrf': sessionId.length < 8 ? '' : sessionId.slice(0, 8),
      lan: reportLanguage(),
    },
    includeErrorBody: true,
  });
}

/** The payload of a reply; it has no code that tells of a failure. All of this only reads, so it may be asked again. */
const post = async (...question: Parameters<typeof send>): Promise<unknown> =>
  recordOf(await withSessionRetry(() => send(...question), { source: question[0] })).messageBody ?? [];

const postFundOperation = (path: string, params: object): Promise<unknown> =>
  post(`/fundoperation${path}`, params, { 'X-Request-Source': 'zolt-stock' });

const postFundPage = (path: string, params: object): Promise<unknown> =>
  post(`/jfire/rest/fund-page${path}`, params, { 'x-request-source': 'qarn-app' });

const recordsIn = (value: unknown): Fields[] => listOf(value).filter(isRecord);

const numbersIn = (points: unknown, member: string): number[] =>
  recordsIn(points).flatMap((point) => numberOf(point[member]) ?? []);

export interface FundIndex {
  name: string;
  code: string;
  /** Of one year, as the service writes it. */
  benefit: string;
  line: number[];
}

function readFundIndex(entry: Fields): FundIndex {
  const line = numbersIn(entry.chartData, 'increaseRate');
  // The service spells it in two ways.
  const benefits = [entry.indexBenifit, entry.indexBenefit, entry.increaseRate].map(textOf);
  return {
    name: textOf(entry.indexName),
    code: textOf(entry.indexCode),
    benefit: benefits.find(Boolean) ?? textOf(line[line.length - 1]),
    line,
  };
}

export const listFundIndices = async (): Promise<FundIndex[]> =>
  recordsIn(await postFundOperation('/product-config/a1b1-index/list', {})).map(readFundIndex);

interface FundColumn {
  name: string;
  data: string;
}

/** A fund, or somebody who manages funds. */
export interface FundRelation {
  name: string;
  code: string;
  intro: string;
  /** Leads to an article about the fund. */
  articleCode: string;
  productName: string;
  picture: string;
  line: number[];
  columns: FundColumn[];
}

export interface FundModuleData {
  type: string;
  title: string;
  intro: string;
  /** The codes of the two indices that a selection is measured by; "" without. */
  defaultIndex: string;
  basicIndex: string;
  relations: FundRelation[];
}

function jsonIn(text: unknown): unknown {
  try {
    return JSON.parse(textOf(text));
  } catch {
    return null;
  }
}

const readRelation = (relation: Fields): FundRelation => ({
  name: textOf(relation.targetName),
  code: textOf(relation.targetCode),
  intro: textOf(relation.targetIntro),
  articleCode: textOf(relation.targetDesc),
  productName: textOf(relation.productName),
  picture: textOf(recordOf(relation.fundManager).headPicture),
  line: numbersIn(relation.chartData, 'accValue'),
  columns: listOf(jsonIn(relation.extraInfo)).map((column) => {
    const { columnName, columnData } = recordOf(column);
    return { name: textOf(columnName), data: textOf(columnData) };
  }),
});

function readModule(module: Fields): FundModuleData {
  const indices = recordOf(jsonIn(module.moduleObj));
  return {
    type: textOf(module.moduleType),
    title: textOf(module.moduleTitle),
    intro: textOf(module.moduleIntro),
    defaultIndex: textOf(indices.defaultIndex),
    basicIndex: textOf(indices.basicIndex),
    relations: recordsIn(module.relationList).map(readRelation),
  };
}

export const listFundModules = async (): Promise<FundModuleData[]> =>
  recordsIn(await postFundOperation('/pageCustom/module/list', { pageCode: 'qarn-home' })).map(readModule);

export interface IndexReturn {
  intervalChange?: number;
  riskMaxdown?: number;
}

const YEARS = 5;

/** "yyyymmdd", five years back; there is no 29 February in between. */
export function fiveYearsBefore(now: Date): string {
  const date = new Date(now.getFullYear() - YEARS, now.getMonth(), now.getDate());
  const twoDigits = (number: number) => String(number).padStart(2, '0');
  return `${date.getFullYear()}${twoDigits(date.getMonth() + 1)}${twoDigits(date.getDate())}`;
}

const normalized = (code: string) => code.trim().toUpperCase();

/** Over the last five years, in per cent; null when it can't be had. */
export async function loadIndexReturn(code: string): Promise<IndexReturn | null> {
  const zoltCode = normalized(code);
  if (!zoltCode) return null;
  try {
    const startDate = fiveYearsBefore(new Date());
    const { intervalChange, riskMaxdown } = recordOf(
      await postFundPage('/index-return', { startDate, zoltCode }),
    );
    return { intervalChange: numberOf(intervalChange), riskMaxdown: numberOf(riskMaxdown) };
  } catch {
    return null;
  }
}

export interface IndexChartPoint {
  date: string;
  rate?: number;
}

export async function loadIndexChart(code: string): Promise<IndexChartPoint[]> {
  const zoltCode = normalized(code);
  if (!zoltCode) return [];
  try {
    const points = recordsIn(await postFundPage('/chart', { chartType: 7, zoltCode, type: 2 }));
    return points.map(({ chartDate, increaseRate }) => ({
      date: textOf(chartDate),
      rate: numberOf(increaseRate),
    }));
  } catch {
    return [];
  }
}
