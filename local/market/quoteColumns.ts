import { chance } from './chance';
import type { ColumnKind, Value } from './frames';
import { decimalsOf, pastDays, rounded } from './history';
import { FLOWS, flowsOf } from './moneyFlow';
import { quoteOf, type Quote } from './prices';
import { guidOf, sectorMembers, securities, type Security } from './securities';
import { dateText, tradingDay } from './sessions';

/** What a column is read from. */
export interface QuoteSource {
  /** As it was asked for, where that may be another spelling. */
  code?: string;
  security: Security;
  quote: Quote;
  english: boolean;
}

export interface QuoteColumn {
  kind: ColumnKind;
  read(source: QuoteSource): Value;
}

type Read = QuoteColumn['read'];
const column =
  (kind: ColumnKind) =>
  (read: Read): QuoteColumn => ({ kind, read });
const text = column('text');
const price = column('price');
const number = column('number');
const integer = column('integer');
const empty = number(() => null);

const percent = (now: number, then: number) => (then === 0 ? null : Math.round((now / then - 1) * 1e6) / 1e4);
const isCompany = ({ kind }: Security) => kind === 'cn' || kind === 'hk' || kind === 'us';
const isListed = ({ shares }: Security) => shares > 0;
const isFund = ({ kind }: Security) => kind === 'fund' || kind === 'money' || kind.startsWith('etf');
/** The numbers of its type and of its risk, from 1 to 5. */
function fundTypeOf({ kind, name }: Security): [type: string, risk: string] {
  if (kind === 'money') return ['4', '1'];
  if (kind.startsWith('etf')) return ['6', '4'];
  if (name.includes('债')) return ['2', '2'];
  if (/指数|联接/.test(name)) return ['5', '4'];
  return name.includes('股票') ? ['1', '4'] : ['3', '3'];
}
const isFuture = ({ kind }: Security) => kind.includes('future');
/** Contracts of a future that nobody has closed yet. */
export const openContracts = ({ code }: Security) => Math.round(5e4 + 2.5e5 * chance(`${code} open`));

/** Change in per cent over the last days; the present price counts. */
const changeOver = (days: number) =>
  number(({ security, quote }) => {
    const past = pastDays(security);
    return percent(quote.close, past[past.length - days].close);
  });

const pastYears = new Map<string, { high: number; low: number }>();

function pastYear(security: Security): { high: number; low: number } {
  const known = pastYears.get(security.code);
  if (known) return known;
  const days = pastDays(security).slice(-250);
  const reach = {
    high: Math.max(...days.map(({ high }) => high)),
    low: Math.min(...days.map(({ low }) => low)),
  };
  pastYears.set(security.code, reach);
  return reach;
}

/** A figure of the company or fund, the same at any time. */
const fixed = (
  name: string,
  from: number,
  to: number,
  applies: (security: Security) => boolean = isCompany,
) =>
  number(({ security }) =>
    applies(security)
      ? Math.round((from + (to - from) * chance(`${security.code} ${name}`)) * 100) / 100
      : null,
  );

const limit = (share: number) =>
  price(({ security }) =>
    security.kind === 'cn' ? rounded(security, security.previousClose * (1 + share)) : null,
  );

/** How many securities behind an index rise (1), fall (-1) or stand still (0). */
const breadth = (direction: number) =>
  integer(({ security }) => {
    if (isListed(security) || isFuture(security) || security.kind === 'forex') return null;
    const members = sectorMembers(security.code);
    const listed = security.kind === 'indexhk' ? 'hk' : 'cn';
    const counted = members.length > 0 ? members : securities.filter(({ kind }) => kind === listed);
    return counted.filter((member) => Math.sign(quoteOf(member).close - member.previousClose) === direction)
      .length;
  });

const marketTypes: Partial<Record<Security['kind'], string>> = {
  hk: 'HK',
  etfhk: 'HK',
  indexhk: 'HK',
  themehk: 'HK',
  us: 'US',
  etfus: 'US',
  industryus: 'US',
  themeus: 'US',
};

const capital = integer(({ security }) => security.shares || null);
const freeCapital = integer(({ security }) => Math.round(security.shares * 0.8) || null);
const marketValue = number(({ security, quote }) => Math.round(security.shares * quote.close) || null);
const volumeRatio = number(
  ({ security }) => Math.round((0.6 + chance(`${security.code} ratio`)) * 100) / 100,
);
/** Every trade was bid for or asked for. */
const halfVolume = (isBid: boolean) =>
  integer(({ security, quote }) => {
    const bid = Math.round(quote.volume * (0.4 + 0.2 * chance(`${security.code} bid`)));
    return isBid ? bid : quote.volume - bid;
  });

const yieldOf = (name: string, from: number, to: number) =>
  number(({ security }) => {
    if (!isCompany(security)) return null;
    return (
      Math.round(security.previousClose * (from + (to - from) * chance(`${security.code} ${name}`)) * 100) /
      100
    );
  });
const earnings = yieldOf('earnings', 0.02, 0.12);
const forecast = yieldOf('earnings', 0.022, 0.14);
const priceEarnings = (perShare: QuoteColumn) =>
  number((source) => {
    const earned = perShare.read(source);
    return earned ? Math.round((source.quote.close / Number(earned)) * 100) / 100 : null;
  });

const flow = (name: string) => number(({ security, quote }) => flowsOf(security, quote)[FLOWS.indexOf(name)]);

/** The columns of live quotes. A screen that needs another one adds a line. */
export const quoteColumns: Record<string, QuoteColumn> = {
  ZOLTCODE: text(({ code, security }) => code ?? security.code),
  NAME: text(({ security, english }) => (english ? security.nameEn : security.name)),
  NAME_EN: text(({ security }) => security.nameEn),
  CATALOG: text(({ security }) => security.catalog),
  GUID: text(({ security }) => guidOf(security)),
  ZOLTTYPE: text(({ security }) => security.kind),
  MARKETTYPE: text(({ security }) => marketTypes[security.kind] ?? 'CN'),
  /** The smallest step of the price, such as 0.01. */
  MPM: text(({ security }) => (10 ** -decimalsOf(security)).toFixed(decimalsOf(security))),
  TRADINGSTATUS: text(() => '1'),
  TIME: column('time')(({ quote }) => quote.time),
  TRADINGDATE: text(() => dateText(tradingDay(0))),

  MATCH: price(({ quote }) => quote.close),
  WARRANTPRICE: price(({ security, quote }) => (security.kind === 'option' ? quote.close : null)),
  PRECLOSE: price(({ quote }) => quote.previousClose),
  OPEN: price(({ quote }) => quote.open),
  HIGH: price(({ quote }) => quote.high),
  LOW: price(({ quote }) => quote.low),
  AVERAGEPRICE: price(({ security, quote }) =>
    isListed(security) ? rounded(security, quote.turnover / quote.volume) : null,
  ),
  HIGHLIMIT: limit(0.1),
  LOWLIMIT: limit(-0.1),
  WEEK52HIGH: price(({ security, quote }) => Math.max(quote.high, pastYear(security).high)),
  WEEK52LOW: price(({ security, quote }) => Math.min(quote.low, pastYear(security).low)),
  CHANGE: price(({ security, quote }) => rounded(security, quote.close - quote.previousClose)),
  CHANGERANGE: number(({ quote }) => percent(quote.close, quote.previousClose)),
  FLUCTUATION: number(({ quote }) =>
    percent(quote.high - quote.low + quote.previousClose, quote.previousClose),
  ),
  CHANGE120DAYS: changeOver(120),
  CHANGE250DAYS: changeOver(250),
  CHANGEYEARBEGIN: changeOver(200),
  PREMINUTE_T: changeOver(1),

  VOLUME: integer(({ quote }) => quote.volume),
  DELTAVOLUME: integer(({ quote }) => quote.deal),
  CURRENTTRANSACTIONCOUNT: integer(({ quote }) => quote.deal),
  TURNOVER: number(({ quote }) => quote.turnover),
  VIRTUALTURNOVER: number(({ quote }) => Math.round(quote.turnover * 1.6)),
  VIRTUALTURNOVER_CHANGE: number(
    ({ security, quote }) =>
      Math.round(quote.turnover * 1.6) - pastDays(security)[pastDays(security).length - 1].turnover,
  ),
  /** What was bought less what was sold. */
  NETTURNOVER: number(({ security, quote }) =>
    flowsOf(security, quote).reduce((net, amount, index) => net + (index % 2 === 0 ? amount : -amount), 0),
  ),
  ...Object.fromEntries(FLOWS.map((name) => [`ZIND_L2_${name}`, flow(name)])),
  CHANGEHANDRATE: number(({ security, quote }) =>
    isListed(security) ? Math.round((quote.volume / security.shares) * 1e4) / 100 : null,
  ),
  TOTALBIDVOLUME: halfVolume(true),
  TOTALASKVOLUME: halfVolume(false),
  AFTERTURNOVER: empty,
  AFTERVOLUME: empty,
  LIANGBI: volumeRatio,
  ZLIANGBI: volumeRatio,
  WEICHA: integer(({ security }) => Math.round(2e5 * (chance(`${security.code} orders`) - 0.5))),
  WEIBI: number(({ security }) => Math.round(1e4 * (chance(`${security.code} orders`) - 0.5)) / 100),

  TOTALCAPITAL: capital,
  CURRENCYCAPITAL: freeCapital,
  FREESHARES: freeCapital,
  /** How many shares one traded unit stands for. */
  RO: number(({ security }) => (security.kind === 'hk' ? 1 : null)),
  CAPITALMARKETVALUE: marketValue,
  CAPITALMARKETVALUE2: marketValue,
  LISTEDMARKETVALUE: marketValue,
  EARNINGPERSHARE: earnings,
  EPS_TTM_LC: earnings,
  FORECASTEARNINGSPERSHARE1: forecast,
  PE_TTM: priceEarnings(earnings),
  PE_PORJECTED: priceEarnings(forecast),
  PB_MRQ: fixed('pb', 0.7, 9),
  /** Ten-thousandths. */
  DIVIDENDYIELDRATIO: fixed('dividend', 0, 50_000),
  IPOPRICE: price(({ security }) =>
    security.kind === 'cn' ? rounded(security, security.previousClose / 2) : null,
  ),
  CHANGEIPO: number(({ security, quote }) =>
    security.kind === 'cn' ? percent(quote.close, security.previousClose / 2) : null,
  ),

  FUNDTYPE: text(({ security }) => (isFund(security) ? fundTypeOf(security)[0] : null)),
  FUNDRISKLEVEL: text(({ security }) => (isFund(security) ? fundTypeOf(security)[1] : null)),
  FUNDNETASSET: number(({ security }) =>
    isFund(security) ? Math.round(security.shares * security.previousClose) : null,
  ),
  IOPV: price(({ security, quote }) => (isFund(security) ? rounded(security, quote.close * 1.001) : null)),
  PREMIUMDISCOUNTRATE: fixed('premium', -0.6, 0.9, isFund),
  FUNDOVERALLPREMIUMRATE: fixed('premium', -0.6, 0.9, isFund),

  UPTOTAL: breadth(1),
  DOWNTOTAL: breadth(-1),
  SAMETOTAL: breadth(0),
  POSITION: integer(({ security }) => (isFuture(security) ? openContracts(security) : null)),
  POSITIONCHANGE: integer(({ security }) =>
    isFuture(security) ? Math.round(2e4 * (chance(`${security.code} open`) - 0.5)) : null,
  ),
};
