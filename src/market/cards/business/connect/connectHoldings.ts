import { type Fields, listOf, recordOf } from '~/app/base/records/read';
import { amountText } from '~/app/base/text/amountText';
import { parseReportNumber } from '~/market/data/api/reportValues';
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
  const digits = Math.abs(value ?? 0) >= 1e8 ? 2 : 0;
  return amountText(value || null, { language: 'zh-CN', digits, isTrimmed: true });
}
