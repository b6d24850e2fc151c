import { sessionHeaders } from '~/app/net/sessionHeaders';
import { type Fields, listOf, recordOf } from '~/app/base/records/read';
import { cloudCommandServiceBase, mobileSiteOrigin } from '~/app/base/settings';
import { requestOther } from '~/app/net/requestLayer';
import { withSessionRetry } from '~/app/net/sessionRecovery';
import { commandCode } from '../client/commandCode';
import { shiftMonthsClamped, toYmd } from './reportValues';

/** One command and its parameters. */
interface Invocation {
  Name: 'CloudCommon' | 'OceanCommon';
  Parameters: Fields & { CommandID: string };
}

const MOBILE_BASE = `${mobileSiteOrigin}/EquitySalesKv9Web/Service`;
const FORM = 'application/x-www-form-urlencoded; charset=UTF-8';

const formOf = (Invokes: Invocation[]) => `Content=${encodeURIComponent(JSON.stringify({ Invokes }))}`;

const command = (CommandID: string, parameters: Fields): Invocation => ({
  Name: 'CloudCommon',
  Parameters: { CommandID, ...parameters },
});

interface PostOptions {
  base: string;
  service: string;
  invocations: Invocation[];
  /** Keeps caches between us and the service from answering. */
  turn?: number;
  useGlobalController?: boolean;
  signal?: AbortSignal;
}

const post = ({ base, service, invocations, turn, ...control }: PostOptions): Promise<unknown> =>
  requestOther({
    url: `${base}/${service}/?Name=${service}${turn === undefined ? '' : `&_r=${turn}`}`,
    method: 'POST',
    headers: { 'Content-Type': FORM },
    params: formOf(invocations),
    includeErrorBody: true,
    ...control,
    // Commands only read.
    retryOnSessionError: true,
  });

export const postCloudCommand = (
  service: string,
  parameters: Invocation['Parameters'],
  signal?: AbortSignal,
): Promise<unknown> =>
  post({
    base: cloudCommandServiceBase,
    service,
    invocations: [{ Name: 'CloudCommon', Parameters: parameters }],
    turn: Date.now(),
    useGlobalController: false,
    signal,
  });

export const postMobileCloudCommand = (
  service: string,
  { Invokes }: { Invokes: Invocation[] },
  signal?: AbortSignal,
): Promise<unknown> =>
  post({ base: MOBILE_BASE, service, invocations: Invokes, turn: Math.random(), signal });

/** `Invokes` of a screen that asks without a number for caches, and outlives what aborts others. */
export const postMobileDocuments = (
  service: string,
  invocations: Invocation[],
  control: Pick<PostOptions, 'signal' | 'useGlobalController'> = {},
): Promise<unknown> => post({ base: MOBILE_BASE, service, invocations, ...control });

const daysBefore = (date: Date, days: number) =>
  new Date(date.getFullYear(), date.getMonth(), date.getDate() - days);

/** Financing and securities lending, thirty days. */
export async function loadMarginFinancing(
  code: string,
  date = new Date(),
  signal?: AbortSignal,
): Promise<unknown> {
  const ZoltCode = commandCode(code);
  if (!ZoltCode) return null;
  return postCloudCommand(
    'Kv9.FinancingSecuritiesLendingTable',
    {
      CommandID: 'Cloud:Kv9:FinancingSecuritiesLending',
      ZoltCode,
      StartDate: toYmd(daysBefore(date, 40)),
      EndDate: toYmd(date),
      IPO: 'all',
      Frequency: 1,
      ShowColumnName: 'all',
      Sort: '0=desc',
      Page: 'pagesize=[30] pageno=[1]',
    },
    signal,
  );
}

export async function loadHkShortSelling(
  code: string,
  date = new Date(),
  signal?: AbortSignal,
): Promise<unknown> {
  const ZoltCode = commandCode(code);
  if (!ZoltCode) return null;
  // The day runs over into the next month where the earlier one is shorter.
  const start = new Date(date.getFullYear(), date.getMonth() - 6, date.getDate());
  const parameters = {
    ZoltCode,
    StartDate: toYmd(start),
    EndDate: toYmd(date),
    Frequency: 1,
    IPO: 'all',
    Sort: '',
    Page: '',
  };
  return post({
    base: cloudCommandServiceBase,
    service: 'HKKv9.OSStockShortSelling',
    invocations: [command('Cloud:HKKv9:OSStockShortSelling', parameters)],
    turn: Date.now(),
    signal,
  });
}

export async function loadShareholderNumbers(
  code: string,
  date = new Date(),
  signal?: AbortSignal,
): Promise<unknown> {
  const ZoltCode = commandCode(code);
  if (!ZoltCode) return null;
  return postCloudCommand(
    'Kv9.NumbOfSharehd',
    {
      CommandID: 'Cloud:Kv9:NumbOfSharehd',
      ZoltCode,
      startDate: toYmd(shiftMonthsClamped(date, -36)),
      endDate: toYmd(date),
      IPO: 'all',
      sort: '0=desc',
      showcolumnname: 'all',
      Page: '',
    },
    signal,
  );
}

export async function loadInstitutionalInvestors(
  code: string,
  date = new Date(),
  signal?: AbortSignal,
): Promise<unknown> {
  const ZoltCode = commandCode(code);
  if (!ZoltCode) return null;
  return postCloudCommand(
    'Kv9.InstitutionalInvestorsStatics2',
    {
      CommandID: 'Cloud:Kv9:InstitutionalInvestorsStatics',
      ZoltCode,
      StartDate: toYmd(shiftMonthsClamped(date, -24)),
      EndDate: toYmd(date),
      ReportPeriod: 15,
      IPO: 'all',
      isHeavyHolding: 0,
      excludePassivedFund: 0,
    },
    signal,
  );
}

export async function loadClosePriceSeries(
  code: string,
  date = new Date(),
  signal?: AbortSignal,
): Promise<unknown> {
  const ZoltCode = commandCode(code);
  if (!ZoltCode) return null;
  return postCloudCommand(
    'Kv9.InstitutionalInvestors.ClosePrice',
    {
      CommandID: 'Cloud:Common:StockPrice',
      ZoltCode,
      StartDate: toYmd(shiftMonthsClamped(date, -24)),
      EndDate: toYmd(date),
      Period: 'Period=D',
      Days: 'Days=Alldays',
      Fill: 'Fill=Previous',
      PriceAdj: 'priceAdj=3',
    },
    signal,
  );
}

interface ValuationQuery {
  zoltCode: string;
  /** Years. */
  timing?: number | string;
  exclude?: unknown;
  isOverseas?: boolean;
}

/** Valuation day by day: each column's name with its values. */
export async function loadValuationTrend(
  { zoltCode, timing, exclude, isOverseas = false }: ValuationQuery,
  signal?: AbortSignal,
): Promise<Fields> {
  const code = commandCode(zoltCode);
  if (!code) return {};
  const today = new Date();
  const [start, end] = [toYmd(shiftMonthsClamped(today, -12 * (Number(timing) || 3))), toYmd(today)];
  const name = isOverseas ? 'Cloud:HKKv9:HKValuationDataTrend' : 'Cloud:Kv9:ValuationDataTrend';
  const parameters = {
    ZoltCode: code,
    StartDate: start,
    EndDate: end,
    Exclude: exclude,
    IPO: 'all',
    Showcolumnname: 'all',
    Par0: start,
    Par1: end,
    Par2: code,
    ...(!isOverseas && { Frequency: 3 }),
  };
  const service = 'Kv9.ValuationAnalysis';
  const ask = async (): Promise<unknown> => {
    const response = await fetch(
      `${cloudCommandServiceBase}/${service}/?Name=${service}&_r=${Math.random()}`,
      {
        method: 'POST',
        headers: { 'Content-Type': FORM, ...sessionHeaders() },
        body: formOf([command(name, parameters)]),
        signal,
      },
    );
    const { status } = response;
    if (!response.ok) throw Object.assign(new Error(`Valuation HTTP ${status}`), { status });
    return response.json();
  };
  const result = answeredResults(await withSessionRetry(ask, { source: service }))[0];
  if (result?.State !== 0) throw new Error(`Valuation data empty, State=${result?.State}`);
  return recordOf(cloudObject(result).Data);
}

/** One result for each command, in their order. */
export const cloudResults = (reply: unknown): (Fields | undefined)[] =>
  listOf(recordOf(reply).Results).map(recordOf);

/** The same; fails where the service has given a command up, which would look as if there were nothing to find. */
export function answeredResults(reply: unknown): (Fields | undefined)[] {
  const results = cloudResults(reply);
  if (results.some((result) => result?.IsTimeOut === true)) throw new Error('The service took too long');
  return results;
}

/** What a data command has found: `Data` and `ColumnNames`. */
export const cloudObject = (result: Fields | undefined): Fields => recordOf(recordOf(result?.Value).Object);

/** A report of the company service under its own name. */
export const postMobileReport = (report: string, params: Fields, signal?: AbortSignal): Promise<unknown> =>
  requestOther({
    url: `${MOBILE_BASE}/GetReport/${report}?_r=${Math.random()}`,
    method: 'POST',
    headers: { 'Content-Type': 'application/json; charset=UTF-8' },
    params,
    signal,
    includeErrorBody: true,
    retryOnSessionError: true,
  });

/** What mainland investors hold of a Hong Kong share, and the reverse. */
export async function loadConnectHoldings(
  code: string,
  date = new Date(),
  signal?: AbortSignal,
): Promise<unknown> {
  const zoltCode = commandCode(code);
  if (!zoltCode) return null;
  return postMobileReport(
    'Kv9.HK.MarketData.ShSzHkActivityStockDetailHk3',
    {
      zoltCode,
      startDate: toYmd(daysBefore(date, 30)),
      endDate: toYmd(date),
      frequency: '1',
      quanType: '3',
      sort: '0=desc',
    },
    signal,
  );
}

export async function loadEquityInfoBundle(code: string, signal?: AbortSignal): Promise<unknown> {
  const ZoltCode = commandCode(code);
  if (!ZoltCode) return null;
  return postMobileCloudCommand(
    'PageTitle.Kv9EquityInfo',
    {
      Invokes: [
        command('Cloud:Common:Kv9EquityInfo2', { ZoltCode }),
        command('Cloud:Common:StockIndicatorInfo', {
          ZoltCode,
          Indicator: 's_stm_issuingdate_emrq',
          IndicatorParams: '',
        }),
        command('Cloud:Kv9:BasicAchievement', { ZoltCode }),
      ],
    },
    signal,
  );
}

export async function loadHkIntermediaryHoldings(code: string): Promise<unknown> {
  const ZoltCode = commandCode(code);
  if (!ZoltCode) return null;
  return postMobileCloudCommand('HKKv9.IntermediaryStockHoldingLatest', {
    Invokes: [command('Cloud:HKKv9:IntermediaryStockHoldingLatest', { ZoltCode })],
  });
}

export interface ManagementBundle {
  summary: Fields | null;
  people: Fields[];
}

/** Who runs a company. */
export async function loadCurrentManagement(code: string, signal?: AbortSignal): Promise<ManagementBundle> {
  const ZoltCode = commandCode(code);
  if (!ZoltCode) return { summary: null, people: [] };
  const ask = (Type: string, ShowIntroduction: string, Pagesize: number) =>
    command('Cloud:Kv9:ManageCurrentAndDimission24', {
      ZoltCode,
      Type,
      ShowIntroduction,
      Sort: '',
      Pagesize,
      Pageno: 1,
    });
  const invocations = [ask('0', 'true', 2000), ask('3', 'false', 20)];
  const reply = await postMobileDocuments('Kv9.CurrentManage', invocations, {
    signal,
    useGlobalController: false,
  });
  const [found, totals] = answeredResults(reply).map(cloudObject);
  const columns = recordOf(found?.Data);
  const names = listOf(found?.ColumnNames).map(String);
  const people = names.length
    ? listOf(columns._name).map((_, row) =>
        Object.fromEntries(names.map((name) => [name, listOf(columns[name])[row]])),
      )
    : [];
  const summary = Object.entries(recordOf(totals?.Data)).map(([name, value]) => [
    name,
    Array.isArray(value) ? value[0] : value,
  ]);
  return { summary: Object.fromEntries(summary) as Fields, people };
}
