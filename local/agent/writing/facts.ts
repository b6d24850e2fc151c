import { decimalsOf, pastDays } from '../../market/history';
import { quoteOf } from '../../market/prices';
import { quoteColumns } from '../../market/quoteColumns';
import { findSecurity, sectorMembers, securities, type Security } from '../../market/securities';

export type Language = 'zh' | 'en';

/** How a text reads in both languages; every sentence of an answer is written as such a pair. */
export const wording =
  (language: Language) =>
  (zh: string, en: string): string =>
    language === 'zh' ? zh : en;

const currencies: Partial<Record<Security['kind'], [zh: string, en: string]>> = {
  cn: ['元', 'CNY '],
  hk: ['港元', 'HK$'],
  us: ['美元', 'US$'],
  etf: ['元', 'CNY '],
  etfhk: ['港元', 'HK$'],
  etfus: ['美元', 'US$'],
  fund: ['元', 'CNY '],
};

export const nameOf = ({ name, nameEn }: Security, language: Language) => (language === 'zh' ? name : nameEn);

const grouped = (value: number, decimals: number) =>
  value.toLocaleString('en-US', { minimumFractionDigits: decimals, maximumFractionDigits: decimals });

/** With the currency, where the security has one. */
export function priceText(security: Security, value: number, language: Language): string {
  const text = grouped(value, decimalsOf(security));
  const [zh, en] = currencies[security.kind] ?? ['', ''];
  return language === 'zh' ? (zh ? `${text} ${zh}` : text) : `${en}${text}`;
}

export function percentText(value: number): string {
  const text = value.toFixed(2);
  if (Number(text) === 0) return '0.00%';
  return `${value > 0 ? '+' : ''}${text}%`;
}

/** Large sums as each language counts them: 1,234 亿, 123.4bn. */
export function sumText(value: number, language: Language): string {
  const [size, unit] =
    language === 'zh'
      ? value >= 1e12
        ? [1e12, ' 万亿']
        : value >= 1e8
          ? [1e8, ' 亿']
          : [1e4, ' 万']
      : value >= 1e12
        ? [1e12, 'tn']
        : value >= 1e9
          ? [1e9, 'bn']
          : [1e6, 'm'];
  const count = value / size;
  return grouped(count, count < 10 ? 2 : count < 1000 ? 1 : 0) + unit;
}

const average = (values: number[]) => values.reduce((sum, value) => sum + value, 0) / values.length;
const change = (now: number, then: number) => (now / then - 1) * 100;

/** Everything that answers say about a security, from one glance at the market. */
export function factsOf(security: Security) {
  const quote = quoteOf(security);
  const days = pastDays(security);
  const closes = days.map(({ close }) => close);
  const read = (column: string) => {
    const value = quoteColumns[column].read({ security, quote, english: false });
    return value === null ? undefined : Number(value);
  };
  const since = (count: number) => change(quote.close, closes[closes.length - count]);
  return {
    security,
    ...quote,
    changePercent: change(quote.close, quote.previousClose),
    week: since(5),
    month: since(20),
    quarter: since(60),
    year: since(250),
    average20: average(closes.slice(-20)),
    average60: average(closes.slice(-60)),
    yearHigh: read('WEEK52HIGH')!,
    yearLow: read('WEEK52LOW')!,
    /** The day's turnover, if it goes on like this, against an ordinary day. */
    pace: read('VIRTUALTURNOVER')! / average(days.slice(-20).map(({ turnover }) => turnover)),
    marketValue: read('CAPITALMARKETVALUE'),
    earningsMultiple: read('PE_TTM'),
    bookMultiple: read('PB_MRQ'),
  };
}

export type Facts = ReturnType<typeof factsOf>;

/** The industry or theme that a company counts in. */
export const sectorOf = ({ sectors }: Security): Security | undefined => findSecurity(sectors[0] ?? '');

/** The company and the largest of its kind beside it. */
export function peersOf(security: Security, count = 4): Security[] {
  const sector = security.sectors.at(-1) ?? '';
  const others = (sector ? sectorMembers(sector) : securities)
    .filter((other) => other !== security && other.kind === security.kind)
    .sort((a, b) => b.shares * b.previousClose - a.shares * a.previousClose);
  return [security, ...others.slice(0, count - 1)];
}

export const ofKind = (...kinds: Security['kind'][]) => securities.filter(({ kind }) => kinds.includes(kind));

/** Best first. */
export const ranked = (list: readonly Security[]): Facts[] =>
  list.map(factsOf).sort((a, b) => b.changePercent - a.changePercent);
