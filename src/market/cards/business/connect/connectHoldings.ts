import { type Fields, listOf, recordOf } from '~/app/base/records/read';
import { parseReportNumber } from '~/market/data/api/reportValues';
import { NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';
import { commandFindings, reportDay } from '../parts/commandFindings';

export interface ConnectHoldingRow {
  date: string;
  close?: number;
  /** In shares. */
  holdingChange?: number;
  /** In per cent of the free float. */
  floatShareRatio?: number;
  /** In per cent of all shares. */
  computeRatio?: number;
}

const DAYS = 20;

/** What came in over the last days, at the prices of each; undefined without a day. */
export function connectNetInflow(rows: readonly ConnectHoldingRow[], days: number): number | undefined {
  if (!rows.length) return undefined;
  return rows.slice(-days).reduce((sum, { holdingChange = 0, close = 0 }) => sum + holdingChange * close, 0);
}

/** The last twenty days, oldest first; none where nothing is known of them. */
export function parseConnectHoldings(reply: unknown): ConnectHoldingRow[] {
  const data: Fields = recordOf(commandFindings(reply, '沪深港通持股数据请求失败').Data);
  const rows = listOf(data.Date)
    .slice(0, DAYS)
    .map((date, day) => {
      const figure = (name: string) => parseReportNumber(listOf(data[name])[day]);
      return {
        date: reportDay(date),
        close: figure('Close'),
        holdingChange: figure('HoldingChange'),
        floatShareRatio: figure('FloatShareRatio'),
        computeRatio: figure('ComputeRatio'),
      };
    })
    .reverse();
  const isKnown = ({ close, computeRatio, floatShareRatio }: ConnectHoldingRow) =>
    (close ?? computeRatio ?? floatShareRatio) !== undefined;
  return rows.some(isKnown) ? rows : [];
}

/** 1.5亿, 6万, 320. */
export function formatConnectAmount(value: number | undefined): string {
  if (!value) return NO_VALUE;
  if (Math.abs(value) >= 1e8) return `${Number((value / 1e8).toFixed(2))}亿`;
  return Math.abs(value) >= 1e4 ? `${(value / 1e4).toFixed(0)}万` : String(Math.round(value));
}
