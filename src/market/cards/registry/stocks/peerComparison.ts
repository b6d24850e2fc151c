import { numberOf, recordOf, textOf } from '~/app/base/records/read';
import { cloudCommandServiceBase } from '~/app/base/settings';
import { forAccount } from '~/app/net/forAccount';
import { requestOther } from '~/app/net/requestLayer';
import { commandCode } from '~/market/data/client/commandCode';
import { cloudRows } from '../replyRows';

interface PeerMetric {
  key: string;
  /** What the service calls it, and the column that then holds it. */
  showColumns: string;
  column: string;
  format: 'amount' | 'percent' | 'decimal';
}

export const peerMetrics: readonly PeerMetric[] = [
  { key: 'marketCap', showColumns: '0', column: 'col_5', format: 'amount' },
  { key: 'revenue', showColumns: 'yysrNewest', column: 'col_7', format: 'amount' },
  { key: 'netProfit', showColumns: 'jlrNewest', column: 'col_8', format: 'amount' },
  { key: 'grossMargin', showColumns: 'marginLatest', column: 'col_11', format: 'percent' },
  { key: 'pe', showColumns: 'PETTM', column: 'col_11', format: 'decimal' },
  { key: 'pb', showColumns: 'PB', column: 'col_11', format: 'decimal' },
  { key: 'roe', showColumns: 'ROE', column: 'col_11', format: 'percent' },
  { key: 'roa', showColumns: 'ROA', column: 'col_11', format: 'percent' },
];

export interface Peer {
  kind: 'company' | 'median';
  code: string;
  name: string;
  /** From 1; the median has none. */
  rank: number | null;
  value: number | null;
}

const MEDIAN = '中位值';
const NO_NUMBER = 1e100;

/** Plain, or a cell that may say that there is no value, or none for this reader. */
function valueOf(cell: unknown): number | null {
  const { noaccess, invalid, originalValue, value } = recordOf(cell);
  if (Number(noaccess) === 1 || Number(invalid) === 1) return null;
  const number = numberOf(originalValue ?? value ?? cell);
  return number !== undefined && Math.abs(number) < NO_NUMBER ? number : null;
}

export function parsePeers(reply: unknown, { column }: PeerMetric): Peer[] {
  const rows = cloudRows(reply, { prefix: 'PEER_COMPARISON' })
    .map((cell) => {
      const code = textOf(cell('col_1')).toUpperCase();
      return { code, name: textOf(cell('col_3')) || code, value: valueOf(cell(column)) };
    })
    .filter(({ code, name }) => code && name);
  let rank = 0;
  return rows.map((row) => {
    if (row.code === MEDIAN || row.name === MEDIAN) return { ...row, kind: 'median', rank: null };
    rank += 1;
    return { ...row, kind: 'company', rank };
  });
}

/** The service's number for a market, and the currency in which it counts there. */
const MARKETS: [suffix: RegExp, Market: string, ShowCurrency: string][] = [
  [/\.(SH|SZ|BJ)$/, '1', 'CNY'],
  [/\.HK$/, '2', 'HKD'],
  [/\.(O|N|A|US)$/, '4', 'USD'],
];
const marketOf = (code: string) => MARKETS.find(([suffix]) => suffix.test(code.trim().toUpperCase()));

export const hasPeers = (zoltCode: string): boolean => marketOf(zoltCode) !== undefined;

const SERVICE = 'Kv9.PeerComp.TableData';

/** The companies of a share's industry, ranked by one figure. */
export const peers = forAccount(async (zoltCode: string, metricKey: string) => {
  const ZoltCode = commandCode(zoltCode);
  const metric = peerMetrics.find(({ key }) => key === metricKey);
  const [, Market, ShowCurrency] = marketOf(ZoltCode) ?? [];
  if (!ZoltCode || !Market || !metric) throw new Error('UNSUPPORTED_PEER_COMPARISON_MARKET_OR_METRIC');
  const Parameters = {
    CommandID: 'Cloud:HKKv9:OverallComparison',
    ZoltCode,
    Market,
    CompareType: '0',
    SortRule: '0',
    Count: '0',
    Industry: 2,
    CompareZoltCodes: '',
    Group: '0',
    Statics: 5,
    ShowColumns: metric.showColumns,
    ShowCurrency,
  };
  const Invokes = [
    { Name: 'CloudCommon', Parameters },
    { Name: 'CloudCommon', Parameters: { CommandID: 'Cloud:HKKv9:AssistReport', ZoltCode } },
  ];
  const reply = await requestOther({
    url: `${cloudCommandServiceBase}/${SERVICE}/?Name=${SERVICE}&_r=${Math.random()}`,
    method: 'POST',
    headers: { 'Content-Type': 'application/x-www-form-urlencoded; charset=UTF-8' },
    params: `Content=${encodeURIComponent(JSON.stringify({ Invokes }))}`,
    retryOnSessionError: true,
  });
  return parsePeers(reply, metric);
});

interface PeerBar {
  /** Per cent of the track. */
  left: number;
  width: number;
}

/** To the right of zero, or to its left. */
export function peerBars(items: readonly Peer[]): (PeerBar | null)[] {
  const values = items.flatMap(({ value }) => value ?? []);
  const low = Math.min(0, ...values);
  const span = Math.max(0, ...values) - low;
  const placeOf = (value: number) => ((value - low) / span) * 100;
  return items.map(({ value }) => {
    if (value === null) return null;
    if (!span) return { left: 0, width: 0 };
    const [zero, place] = [placeOf(0), placeOf(value)];
    return { left: Math.min(zero, place), width: value ? Math.max(1.2, Math.abs(place - zero)) : 0 };
  });
}
