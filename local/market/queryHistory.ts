import { chance } from './chance';
import { decimalsOf, pastDays, pathOf, rounded, turnoverOf, type Bar } from './history';
import { quoteOf, type Quote } from './prices';
import { QueryError } from './queryError';
import type { Statement } from './queryParse';
import { inEnglish } from './queryQuotes';
import type { Relation } from './querySelect';
import { quoteColumns, type QuoteSource } from './quoteColumns';
import { findSecurity, type Security } from './securities';
import { dateText, tradingDay, tradingMinutes } from './sessions';

const MINUTE = 60_000;
const TICKS = 1000;

/** A quote as it stood at another moment, or over a span of time. */
interface Moment {
  quote: Quote;
  /** The trading day it belongs to, which a session of the evening before precedes. */
  day: number;
}

const buyers = ({ security, quote }: QuoteSource) => 0.3 + 0.4 * chance(`${security.code} ${quote.close}`);

type Row = QuoteSource & Moment;
const columns: Relation<Row>['columns'] = {
  ...quoteColumns,
  HISDATE: { kind: 'text', read: ({ day }) => dateText(day) },
  TRADINGDATE: { kind: 'text', read: ({ day }) => dateText(day) },
  _DATE: { kind: 'text', read: ({ day }) => dateText(day) },
  TIMESHARINGPRICE: { kind: 'price', read: ({ quote }) => quote.close },
  AMOUNT: { kind: 'number', read: ({ quote }) => quote.turnover },
  TICKINDEX: { kind: 'integer', read: ({ quote }) => TICKS + quote.deals },
  /** 1 bought, 0 sold. */
  DEALDIRECTION: {
    kind: 'integer',
    read: ({ security, quote }) => Math.round(chance(`${security.code} side ${quote.deals}`)),
  },
  BUYVOLUME: { kind: 'integer', read: (row) => Math.round(row.quote.volume * buyers(row)) },
  SELLVOLUME: {
    kind: 'integer',
    read: (row) => row.quote.volume - Math.round(row.quote.volume * buyers(row)),
  },
  BIDRATE: { kind: 'number', read: (row) => Math.round(buyers(row) * 1e4) / 100 },
};

const tables: Record<string, (security: Security, statement: Statement) => Moment[]> = {
  minute: (security, { days = 1 }) =>
    Array.from({ length: days }, (_, index) => minutesOf(security, days - 1 - index)).flat(),
  day: (security, { klines: [period = 'day'] }) => barsOf(security, period),
  tick: (security) => Array.from({ length: TICKS }, (_, index) => tickOf(security, TICKS - 1 - index)),
  transactionbyprice: dealsByPrice,
};

/** What was traded, oldest first. */
export function history(statement: Statement): Relation<Row> {
  const { code = '', table = '' } = statement;
  const security = findSecurity(code);
  const read = tables[table];
  if (!read) throw new QueryError(`unknown table ${table}`);
  const english = inEnglish(statement);
  return {
    columns,
    decimals: security && decimalsOf(security),
    always: table === 'minute' ? ['HISDATE'] : [],
    rows: () =>
      security ? read(security, statement).map((moment) => ({ ...moment, security, english })) : [],
  };
}

function momentOf(day: number, time: number, bar: Bar, deals = 0): Moment {
  return { day, quote: { ...bar, deal: bar.volume, deals, time, minutes: 0 } };
}

/** The minutes of one day, as far as they have begun; volume and turnover are those of the minute. */
function minutesOf(security: Security, back: number): Moment[] {
  const { prices, volumes } = pathOf(security, back);
  const now = quoteOf(security);
  const day = tradingDay(back);
  const past = pastDays(security);
  const { previousClose } = back === 0 ? now : past[past.length - back];
  const begun = back === 0 ? now.minutes : prices.length;
  return prices.slice(0, begun).map((price, minute) => {
    const close = back === 0 && minute === begun - 1 ? now.close : price;
    const volume = volumes[minute] - (volumes[minute - 1] ?? 0);
    const turnover = turnoverOf(security, volume, close);
    const bar = { previousClose, open: close, high: close, low: close, close, volume, turnover };
    return momentOf(day, day + tradingMinutes(security)[minute] * MINUTE, bar);
  });
}

/** Days taken together by week, month or year; a bar stands under its last day. */
function barsOf(security: Security, period: string): Moment[] {
  const past = pastDays(security);
  const days = [...past, quoteOf(security)].map((bar, index) =>
    momentOf(tradingDay(past.length - index), 0, bar),
  );
  const spans = new Map<string, Moment>();
  for (const { day, quote } of days) {
    const key = spanOf(day, period);
    const span = spans.get(key)?.quote;
    const bar: Bar = span
      ? {
          previousClose: span.previousClose,
          open: span.open,
          high: Math.max(span.high, quote.high),
          low: Math.min(span.low, quote.low),
          close: quote.close,
          volume: span.volume + quote.volume,
          turnover: span.turnover + quote.turnover,
        }
      : quote;
    spans.set(key, momentOf(day, day, bar));
  }
  return Array.from(spans.values());
}

function spanOf(day: number, period: string): string {
  const date = dateText(day);
  switch (period) {
    case 'day':
      return date;
    case 'week':
      // Day 0 was a Thursday.
      return String(Math.floor((day / (24 * 60 * MINUTE) + 3) / 7));
    case 'month':
      return date.slice(0, 6);
    case 'year':
      return date.slice(0, 4);
    default:
      throw new QueryError(`unknown period ${period}`);
  }
}

function tickOf(security: Security, back: number): Moment {
  const quote = quoteOf(security, back);
  const turnover = turnoverOf(security, quote.deal, quote.close);
  return { day: tradingDay(0), quote: { ...quote, volume: quote.deal, turnover } };
}

/** Today's volume at each price that was paid. */
function dealsByPrice(security: Security): Moment[] {
  const volumes = new Map<number, Moment>();
  for (const moment of minutesOf(security, 0)) {
    const price = rounded(security, moment.quote.close);
    const volume = moment.quote.volume + (volumes.get(price)?.quote.volume ?? 0);
    volumes.set(price, {
      ...moment,
      quote: { ...moment.quote, volume, turnover: turnoverOf(security, volume, price) },
    });
  }
  return Array.from(volumes.values()).sort((a, b) => a.quote.close - b.quote.close);
}
