import { type Fields, listOf, numberOf, recordOf, textOf } from '~/app/base/records/read';
import type { QuoteRow } from '~/assets/webdataclient/HalvoWebDataClient';
import { quoteLiteral } from '~/market/data/client/quoteLiteral';
import { cellTrend, cellText, readColumn, type Trend } from '~/market/data/quotes/quoteCells';

interface OptionContract {
  zoltCode: string;
  direction: 'call' | 'put';
  exercisePrice: number;
}

interface OptionExpiryGroup {
  /** 20260129. */
  endTradeDay: string;
  /** 01/29. */
  tabLabel: string;
  /** The lowest strike first. */
  options: OptionContract[];
}

type StrikeLadderEntry =
  | { type: 'option'; strike: number; call: OptionContract; put: OptionContract }
  | { type: 'current'; currentPrice: number };

export interface OptionQuote {
  zoltCode: string;
  currentPrice: string;
  changeText: string;
  trend: Trend;
}

const MOST_GROUPS = 4;
const MOST_STRIKES = 7;

function contractOf(fields: Fields): OptionContract[] {
  const zoltCode = textOf(fields.zoltCode).toUpperCase();
  const direction = textOf(fields.direction).toLowerCase();
  const exercisePrice = numberOf(fields.exercisePrice);
  if (!zoltCode || exercisePrice === undefined || (direction !== 'call' && direction !== 'put')) return [];
  return [{ zoltCode, direction, exercisePrice }];
}

/** The nearest days on which options end, with those that do. */
export function parseOptionChain(reply: unknown): OptionExpiryGroup[] {
  const { result, contents } = recordOf(reply);
  if (result !== 0) throw new Error('期权合约列表业务失败');
  return listOf(contents)
    .map(recordOf)
    .map((group) => {
      const endTradeDay = textOf(group.endTradeDay);
      return {
        endTradeDay,
        tabLabel: endTradeDay.replace(/^\d{4}(\d{2})(\d{2})$/, '$1/$2'),
        options: listOf(group.optionList)
          .map(recordOf)
          .flatMap(contractOf)
          .sort((a, b) => a.exercisePrice - b.exercisePrice),
      };
    })
    .filter(({ endTradeDay }) => endTradeDay)
    .sort((a, b) => a.endTradeDay.localeCompare(b.endTradeDay))
    .slice(0, MOST_GROUPS);
}

/** Seven strikes around the price, which stands between them. A chain with gaps would mislead: it gives none. */
export function buildStrikeLadder(
  group: OptionExpiryGroup | undefined,
  currentPrice: number | undefined,
): StrikeLadderEntry[] {
  const options = group?.options ?? [];
  if (currentPrice === undefined || !options.length) return [];
  const strikes = [...new Set(options.map(({ exercisePrice }) => exercisePrice))].flatMap((strike) => {
    const at = (side: OptionContract['direction']) =>
      options.find(({ exercisePrice, direction }) => exercisePrice === strike && direction === side);
    const [call, put] = [at('call'), at('put')];
    return call && put ? { type: 'option' as const, strike, call, put } : [];
  });
  if (!strikes.length || options.length !== 2 * strikes.length) return [];

  const distance = (place: number) => Math.abs(strikes[place].strike - currentPrice);
  const nearest = strikes.reduce((best, _, place) => (distance(place) < distance(best) ? place : best), 0);
  const start = Math.min(Math.max(nearest - 3, 0), Math.max(strikes.length - MOST_STRIKES, 0));
  const shown: StrikeLadderEntry[] = strikes.slice(start, start + MOST_STRIKES);
  const above = strikes.slice(start, start + MOST_STRIKES).findIndex(({ strike }) => strike >= currentPrice);
  shown.splice(above < 0 ? shown.length : above, 0, { type: 'current', currentPrice });
  return shown;
}

/** "" without codes. */
export function buildOptionQuoteQuery(codes: readonly string[], isLive = true): string {
  const asked = [...new Set(codes)].filter(Boolean);
  if (!asked.length) return '';
  const list = asked.map((code) => quoteLiteral(code, '"')).join(',');
  const latency = isLive ? ' LATENCY(500 MS)' : '';
  return `QVSELECT ROW 1 TO ${asked.length} ZOLTCODE, MATCH, WARRANTPRICE, CHANGERANGE ZCODES (${list})${latency}`;
}

/** Null for a row without a code. */
export function readOptionQuote(row: QuoteRow): OptionQuote | null {
  const [code, change, warrant, match] = ['ZOLTCODE', 'CHANGERANGE', 'WARRANTPRICE', 'MATCH'].map((name) =>
    readColumn(row, name),
  );
  const zoltCode = cellText(code).toUpperCase();
  if (!zoltCode) return null;
  return {
    zoltCode,
    currentPrice: cellText(warrant) || cellText(match),
    changeText: cellText(change),
    trend: [change, warrant, match].map(cellTrend).find((trend) => trend !== 'flat') ?? 'flat',
  };
}
