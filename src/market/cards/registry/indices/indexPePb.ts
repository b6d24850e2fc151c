import dayjs from 'dayjs';
import { forAccount } from '~/app/net/forAccount';
import { reportGatewayCommand, reportLanguage } from '~/market/data/api/reportGateway';
import { normalizeReportDate, parseReportNumber } from '~/market/data/api/reportValues';
import { commandCode } from '~/market/data/client/commandCode';
import { reportRows } from '../replyRows';

export interface PePbDay {
  /** 2024-01-01. */
  date: string;
  close: number | null;
  pe: number | null;
  pb: number | null;
}

/** A day without a ratio has that of the day before, unless that was 0. */
function carriedForward(values: (number | undefined)[]): (number | null)[] {
  let last = 0;
  return values.map((value) => {
    if (value !== undefined) last = value;
    return value ?? (last || null);
  });
}

export function parsePePb(reply: unknown): PePbDay[] {
  const rows = reportRows(reply, 'INDEX_HISTORY_PEPB_RESPONSE_FAILED')
    .map((cell) => ({
      date: normalizeReportDate(cell(0)),
      close: parseReportNumber(cell(1)) ?? null,
      pe: parseReportNumber(cell(2)),
      pb: parseReportNumber(cell(3)),
    }))
    .filter(({ date }) => date);
  const [pe, pb] = [carriedForward(rows.map((row) => row.pe)), carriedForward(rows.map((row) => row.pb))];
  return rows.map(({ date, close }, index) => ({ date, close, pe: pe[index], pb: pb[index] }));
}

/** Ten years, day by day. */
export const indexPePb = forAccount(
  (zoltCode: string) => async (signal) => {
    const code = commandCode(zoltCode);
    if (!code) return [];
    const [start, end] = [dayjs().subtract(10, 'year'), dayjs()].map((day) => day.format('YYYYMMDD'));
    return parsePePb(
      await reportGatewayCommand(
        `report name=Kv9.Index.IndexEvaluation.IndexHistoryPEPB23 zoltCode=${code} startDate=${start} endDate=${end} type=[1] sort=[0=asc] ShowColumnName=[_date,_close,_pe,_pb,_pcf,_ps,_stockRate] lan=${reportLanguage()}`,
        signal,
      ),
    );
  },
  { isOfToday: true },
);

export type Ratio = 'pe' | 'pb';

export interface ValuationSummary {
  /** Days with a ratio, oldest first. */
  days: (PePbDay & { value: number })[];
  current?: number;
  /** How much of the past was as cheap as today, in per cent. */
  position?: number;
  /** Four fifths of the past were cheaper. */
  danger?: number;
  /** One fifth was. */
  chance?: number;
  close?: number;
  max?: number;
  mean?: number;
  min?: number;
}

function percentile(sorted: number[], share: number): number {
  const place = (sorted.length - 1) * share;
  const [low, high] = [sorted[Math.floor(place)], sorted[Math.ceil(place)]];
  return low + (high - low) * (place - Math.floor(place));
}

export function summarize(rows: readonly PePbDay[], ratio: Ratio): ValuationSummary {
  const days = rows.flatMap((row) => {
    const value = row[ratio];
    return value ? [{ ...row, value }] : [];
  });
  if (!days.length) return { days };
  const values = days.map(({ value }) => value);
  const sorted = [...values].sort((one, other) => one - other);
  const current = values[values.length - 1];
  return {
    days,
    current,
    position: (sorted.filter((value) => value <= current).length / sorted.length) * 100,
    danger: percentile(sorted, 0.8),
    chance: percentile(sorted, 0.2),
    close: days
      .map(({ close }) => close)
      .filter((close) => close !== null)
      .pop(),
    max: sorted[sorted.length - 1],
    mean: values.reduce((sum, value) => sum + value, 0) / values.length,
    min: sorted[0],
  };
}

/** 1, 2 or 5 and their tenfolds. */
export function niceStep(span: number, parts = 4): number {
  const raw = span / parts;
  if (!(raw > 0) || !Number.isFinite(raw)) return 1;
  const magnitude = 10 ** Math.floor(Math.log10(raw));
  return ([1, 2, 5].find((factor) => factor >= raw / magnitude) ?? 10) * magnitude;
}
