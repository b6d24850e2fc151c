import { type Fields, isRecord, listOf, recordOf, textOf } from '~/app/base/records/read';
import { requestOther } from '~/app/net/requestLayer';
import { getAppLanguage } from '~/i18n/appLanguage';
import { commandCode } from '../client/commandCode';
import { formatChineseMagnitude, normalizeReportDate, parseReportNumber, toYmd } from './reportValues';

/** A report column by column: row i is the i-th value of each. Columns may be shorter than the report. */
export interface ReportTable {
  success: true;
  recCount?: number | string;
  columnNames?: unknown[];
  columns?: { values?: unknown[]; dataType?: string }[];
}

/** The reader's language as the services of companies and funds call it. */
export const reportLanguage = (): 'cn' | 'en' => (getAppLanguage() === 'zh-CN' ? 'cn' : 'en');

/** Runs one command: a report by its name, or a series of values. */
export const reportGatewayCommand = (command: string, signal?: AbortSignal): Promise<unknown> =>
  requestOther({
    signal,
    url: '/api/doruriduz/v0/zuds/report',
    method: 'POST',
    params: { command },
    includeErrorBody: true,
    // Commands only read.
    retryOnSessionError: true,
  });

const isTable = (data: unknown): data is ReportTable => isRecord(data) && data.success === true;

export function requireReportTable(reply: unknown, otherwise = 'ETF_REPORT_REQUEST_FAILED'): ReportTable {
  const { code, success, data, message }: Fields = recordOf(reply);
  if (code === 0 && success === true && isTable(data)) return data;
  throw new Error(textOf(recordOf(data).information) || textOf(message) || otherwise);
}

const columnOf = (table: ReportTable, index: number) => listOf(table.columns?.[index]?.values);

export const reportCell = (table: ReportTable, index: number): unknown => columnOf(table, index)[0];

interface ReportReply<Data> {
  code: '0';
  data: Data | null;
}

/** Reports on one fund have one row, or none. */
async function loadFundReport<Data>(
  code: string,
  commandFor: (fundCode: string) => string,
  read: (fundCode: string, cell: (index: number) => unknown) => Data,
): Promise<ReportReply<Data>> {
  const fundCode = commandCode(code);
  if (!fundCode) return { code: '0', data: null };
  const table = requireReportTable(await reportGatewayCommand(commandFor(fundCode)));
  const data = Number(table.recCount) ? read(fundCode, (index) => reportCell(table, index)) : null;
  return { code: '0', data };
}

export interface FundHolderStructure {
  fundCode: string;
  reportDate: string;
  /** Percent, as `individualRatio`. */
  institutionRatio?: number;
  individualRatio?: number;
}

export const loadFundHolderStructure = (code: string): Promise<ReportReply<FundHolderStructure>> =>
  loadFundReport(
    code,
    (fundCode) => `report name=Kv9_2.Fund.BasicInfo.HolderNumbStruct21 zoltCode=[${fundCode}] lan=cn`,
    (fundCode, cell) => ({
      fundCode,
      reportDate: normalizeReportDate(cell(0)),
      institutionRatio: parseReportNumber(cell(4)),
      individualRatio: parseReportNumber(cell(6)),
    }),
  );

export interface EtfBaseInfo {
  fundCode: string;
  listingDate: string;
  listedShares?: number;
  listedSharesDisplay: string;
  trackingIndexCode: string;
  indexName: string;
  indexPe?: number;
  indexPb?: number;
  dailyDeviation?: number;
  trackingError?: number;
  trackingIndexZoltCode: string;
}

export const loadEtfBaseInfo = (code: string, date = new Date()): Promise<ReportReply<EtfBaseInfo>> =>
  loadFundReport(
    code,
    (fundCode) =>
      `report name=Kv5.ETF.BaseInfoOfETFFund21 zoltCode=[${fundCode}] endDate=[${toYmd(date)}] showcolumnname=[all] lan=cn`,
    (fundCode, cell) => ({
      fundCode,
      listingDate: normalizeReportDate(cell(2)),
      listedShares: parseReportNumber(cell(3)),
      listedSharesDisplay: formatChineseMagnitude(cell(3)),
      trackingIndexCode: textOf(cell(4)),
      indexName: textOf(cell(5)),
      indexPe: parseReportNumber(cell(6)),
      indexPb: parseReportNumber(cell(7)),
      dailyDeviation: parseReportNumber(cell(8)),
      trackingError: parseReportNumber(cell(9)),
      trackingIndexZoltCode: textOf(cell(10)),
    }),
  );

/** What one broker holds of a Hong Kong share for its clients. */
export interface CcassHoldingRow {
  Name: unknown;
  EstimatedMarketValue: unknown;
  Id: unknown;
}

export async function loadCcassHoldings(code: string, date = toYmd(new Date())): Promise<CcassHoldingRow[]> {
  const [zoltCode, day] = [commandCode(code), commandCode(date)];
  if (!zoltCode || !day) return [];
  const reply = await reportGatewayCommand(
    `report name=Stock.CCASS.IntermediaryStockHoldingDetailLatest showcolumnname=[Name,EstimatedMarketValue,Id] sort=[3=desc] zoltCode=${zoltCode} lan=${reportLanguage().toUpperCase()} date=${day}`,
  );
  const table = requireReportTable(reply, 'CCASS_INTERMEDIARY_HOLDING_RESPONSE_FAILED');
  const [names, values, ids] = [0, 1, 2].map((index) => columnOf(table, index));
  const length = Math.max(Number(table.recCount) || 0, names.length, values.length, ids.length);
  return Array.from({ length }, (_, row) => ({
    Name: names[row],
    EstimatedMarketValue: values[row],
    Id: ids[row],
  }));
}
