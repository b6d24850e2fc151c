/*
 * The path outranks the code: securityMarketOf looks at the last segment, then the first, and
 * reads the code's exchange when neither settles it. classifySecurityTemplate takes that market
 * and refines index, fund and commodity into finer templates, while the other markets serve as
 * templates themselves. chartMarketKey goes its own way and never sees the path, just a market
 * name and the code. The tables are constants and no state is kept, but the order of the checks
 * matters, as several lists overlap.
 */
import {
  EU_EXCHANGE_SUFFIXES,
  US_FUTURES_EXCHANGE_SUFFIXES,
  type TradingMarketKey,
} from './tradingSessionCalendar';

// Decides from a security's catalog path and code which page it gets, which market it belongs to and how its charts
// begin. A path is segments between "|": the first names the region, the last the kind.

export const SecurityTemplateType = Object.freeze({
  cn: 'cn',
  hk: 'hk',
  us: 'us',
  tw: 'tw',
  futures: 'futures',
  index: 'index',
  indexHsOther: 'index_hs_other',
  fund: 'fund',
  fundOtc: 'fund_otc',
  fundTrade: 'fund_trade',
  fundHkTrade: 'fund_hk_trade',
  fundAbroadTrade: 'fund_abroad_trade',
  fundMoney: 'fund_money',
  bankFinancial: 'bank_financial',
  commodity: 'commodity',
  commodityDomesticFuture: 'commodity_domestic_future',
  commoditySpot: 'commodity_spot',
  commodityOverseaFuture: 'commodity_oversea_future',
  commodityFutureIndex: 'commodity_future_index',
  unknown: 'unknown',
});
export type SecurityTemplateType = (typeof SecurityTemplateType)[keyof typeof SecurityTemplateType];

/**
 * Each of these values is also a SecurityTemplateType, which lets classifySecurityTemplate return
 * a market as it is. A market added here needs a template of the same name or a case of its own
 * there.
 */
export type SecurityMarket =
  'cn' | 'hk' | 'us' | 'tw' | 'index' | 'fund' | 'commodity' | 'bank_financial' | 'unknown';

/**
 * Entries must be parted by exactly one space: two in a row would put an empty text into the set,
 * and fundTemplateOf would then match it for a security without a path.
 */
const words = (text: string): ReadonlySet<string> => new Set(text.split(' '));

/**
 * Full codes in upper case, compared after normalized. They are tested before the exchange, so
 * TWII.TW is an index and not a Taiwanese share.
 */
const majorIndices = words(
  '000001.SH 000016.SH 000300.SH 000688.SH 000852.SH 000905.SH 399001.SZ 399005.SZ 399006.SZ 399300.SZ HSI.HI HSCEI.HI HSTECH.HI DJI.GI IXIC.GI NDX.GI SPX.GI TWII.TW',
);
const commodityIndices = words(
  'APFI.QZ JJRI.QZ NMFI.QZ SOFI.QZ CIFI.QZ CRFI.QZ CCFI.QZ NMBM.QZ NFFI.QZ ENFI.QZ OOFI.QZ IMCI.SHF',
);
/**
 * 25 is also in commoditySegments, which securityMarketOf asks first, so it comes out as a
 * commodity.
 */
const indexSegments = words('21 22 23 24 25 65 66 67 68 69');
const commoditySegments = words('12 13 14 15 16 25 37');
/**
 * These are in overseaFutureSegments too; commodityTemplateOf tests them first, which leaves 12,
 * 15 and 16 to the overseas check.
 */
const futureIndexSegments = words('13 14 25');
const overseaFutureSegments = words('12 13 14 15 16 25');
const fundSegments = words('18 19 20 48 49 50 51 52 53 77');
const domesticExchanges = words('SHF DCE CZC INE GFE GFEX');
const overseaExchanges = words('CBT CME CMX IPE LME NYM NYB SG TCE TOCOM');
const indexFutures = words('IF IH IC IM T TF TS TL');

/**
 * Both ends belong to the range. The numbers are compared without leading zeros: 030001 counts as
 * 30001.
 */
const exchangeFundNumbers = [
  [30001, 39999],
  [150001, 150999],
  [159001, 159999],
  [160000, 169999],
  [180001, 180999],
  [184600, 184799],
  [500001, 519999],
  [560500, 562999],
  [580001, 580999],
  [588001, 588999],
];

const normalized = (code: string | undefined): string => (code ?? '').trim().toUpperCase();

/**
 * Empty segments vanish before the first and last are picked: `1||25` and `1|25|` both give region
 * 1 and kind 25.
 */
const segmentsOf = (catalog: string | undefined): string[] =>
  (catalog ?? '').split('|').flatMap((segment) => segment.trim() || []);

const kindOf = (catalog: string | undefined): string => segmentsOf(catalog).pop() ?? '';

/** Without a point inside there is neither. */
function partsOf(code: string): { prefix: string; suffix: string } {
  // The last point parts the code, so `AB.C.N` has the suffix N and the prefix `AB.C`.
  const point = code.lastIndexOf('.');
  const isSplit = point > 0 && point < code.length - 1;
  return isSplit
    ? { prefix: code.slice(0, point), suffix: code.slice(point + 1) }
    : { prefix: '', suffix: '' };
}

function isExchangeFund(code: string): boolean {
  const { prefix, suffix } = partsOf(code);
  if (suffix === 'OF') return true;
  // Digits are required because Number also reads exponents: `51E4` would become 510000 and pass
  // for a fund.
  if (!['SH', 'SZ'].includes(suffix) || !/^\d+$/.test(prefix)) return false;
  return exchangeFundNumbers.some(([from, to]) => Number(prefix) >= from && Number(prefix) <= to);
}

const isSectorIndex = (code: string): boolean => /^88[46]/.test(code);

function marketOfCode(code: string): SecurityMarket {
  // Indices and funds share SH and SZ with shares, so they must be picked out before the exchange
  // is looked at: 000300.SH is an index, 510300.SH a fund, 600000.SH falls through to cn.
  if (majorIndices.has(code) || isSectorIndex(code)) return 'index';
  if (isExchangeFund(code)) return 'fund';
  // A code without a point is taken whole as the exchange, so `NOTHING` ends as unknown.
  const exchange = code.split('.').pop() ?? '';
  if (domesticExchanges.has(exchange) || overseaExchanges.has(exchange) || exchange === 'CFE')
    return 'commodity';
  if (exchange === 'HK') return 'hk';
  if (['TW', 'TWO'].includes(exchange)) return 'tw';
  if (['O', 'N', 'A', 'US'].includes(exchange)) return 'us';
  return ['SH', 'SZ', 'BJ'].includes(exchange) ? 'cn' : 'unknown';
}

const regions: Record<string, SecurityMarket> = { 1: 'cn', 2: 'hk', 4: 'us' };

export function securityMarketOf(catalog: string | undefined, zoltCode: string | undefined): SecurityMarket {
  const code = normalized(zoltCode);
  const segments = segmentsOf(catalog);
  const kind = segments[segments.length - 1];
  // Without any segment the code alone decides.
  if (!kind) return marketOfCode(code);
  // The kind goes before the region, else 2800.HK under `2|48` would be a Hong Kong share instead
  // of a fund.
  if (fundSegments.has(kind)) return 'fund';
  if (kind === '56') return 'bank_financial';
  if (commoditySegments.has(kind)) return 'commodity';
  if (indexSegments.has(kind)) return 'index';
  // Reached by kinds in none of the lists, as in `1|1|1`: the region answers, and the code if the
  // region isn't listed.
  return regions[segments[0]] ?? marketOfCode(code);
}

export const isCommodityFutureIndex = (zoltCode: string): boolean =>
  commodityIndices.has(normalized(zoltCode));

function commodityTemplateOf(kind: string, code: string): SecurityTemplateType {
  const { prefix, suffix } = partsOf(code);
  const isFuture = suffix === 'CFE';
  // Tested first, so kind 37 means spot whatever the exchange.
  if (kind === '37') return SecurityTemplateType.commoditySpot;
  // The pattern also matches no letters at all, so exec can't return null here. The letters must
  // agree as a whole: T2409 gives T and is found, TA501 gives TA and isn't.
  if (
    futureIndexSegments.has(kind) ||
    commodityIndices.has(code) ||
    (isFuture && indexFutures.has(/^[A-Z]*/.exec(prefix)![0]))
  ) {
    return SecurityTemplateType.commodityFutureIndex;
  }
  // Before the overseas check, since kinds such as 12 say nothing about the exchange: CU.SHF under
  // `1|12` is a domestic future.
  if (domesticExchanges.has(suffix)) return SecurityTemplateType.commodityDomesticFuture;
  return overseaFutureSegments.has(kind) || overseaExchanges.has(suffix) || isFuture
    ? SecurityTemplateType.commodityOverseaFuture
    : SecurityTemplateType.commodity;
}

/**
 * The first row that holds the kind wins. The last one holds all fund kinds and must stay last; 77
 * is the kind that gets that far.
 */
const fundTemplates: [segments: ReadonlySet<string>, template: SecurityTemplateType][] = [
  [words('20'), SecurityTemplateType.fundOtc],
  [words('18'), SecurityTemplateType.fundTrade],
  [words('48 49 50'), SecurityTemplateType.fundHkTrade],
  [words('51 52 53'), SecurityTemplateType.fundAbroadTrade],
  [words('19'), SecurityTemplateType.fundMoney],
  [fundSegments, SecurityTemplateType.fund],
];

export function fundTemplateOf(
  catalog: string | undefined,
  zoltCode: string | undefined,
): SecurityTemplateType {
  const kind = kindOf(catalog);
  const byKind = fundTemplates.find(([segments]) => segments.has(kind));
  if (byKind) return byKind[1];
  const code = normalized(zoltCode);
  if (code.endsWith('.OF')) return SecurityTemplateType.fundOtc;
  // Matters to direct callers: through classifySecurityTemplate a .HK code is a fund by its kind
  // alone, and that has been answered above.
  if (code.endsWith('.HK')) return SecurityTemplateType.fundHkTrade;
  return isExchangeFund(code) ? SecurityTemplateType.fundTrade : SecurityTemplateType.fund;
}

export function classifySecurityTemplate({
  catalog,
  zoltCode,
}: {
  catalog?: string;
  zoltCode?: string;
}): SecurityTemplateType {
  // Has to come first: isSectorIndex and commodityTemplateOf compare the code as they get it.
  const code = normalized(zoltCode);
  const market = securityMarketOf(catalog, code);
  switch (market) {
    case 'index':
      return isSectorIndex(code) ? SecurityTemplateType.indexHsOther : SecurityTemplateType.index;
    case 'fund':
      return fundTemplateOf(catalog, code);
    case 'commodity':
      return commodityTemplateOf(kindOf(catalog), code);
    default:
      return market;
  }
}

export const isIndexTemplate = (type: SecurityTemplateType): boolean =>
  type === SecurityTemplateType.index || type === SecurityTemplateType.indexHsOther;

/**
 * Goes by the value's prefix, so a new template named `fund_…` counts as a fund without a change
 * here.
 */
export const isFundTemplate = (type: SecurityTemplateType): boolean => /^fund(_|$)/.test(type);

export const isCommodityTemplate = (type: SecurityTemplateType): boolean => /^commodity(_|$)/.test(type);

/** Funds that nobody trades during the day show how they did instead of a price. */
export const detailViewType = (type: SecurityTemplateType): 'market' | 'fund-performance' =>
  isFundTemplate(type) && type !== SecurityTemplateType.fundTrade ? 'fund-performance' : 'market';

export const defaultTrendTab = (catalog: string | undefined): 'day' | 'minute' =>
  kindOf(catalog) === '22' ? 'day' : 'minute';

/**
 * Of the sector indices just those with 884 are reasoned; one with 886 is ranked.
 */
export const indexMoversVariant = (zoltCode: string): 'reasoned' | 'ranked' =>
  normalized(zoltCode).startsWith('884') ? 'reasoned' : 'ranked';

const chartMarkets: Record<string, TradingMarketKey> = {
  cn: 'CN',
  hk: 'HK',
  us: 'US',
  tw: 'CN',
  eu: 'EU',
  futures: 'USF',
  usf: 'USF',
};

/** Whose trading hours a chart follows. */
export function chartMarketKey(market: string | undefined, zoltCode: string): TradingMarketKey {
  // Compares own names instead of indexing the record, which would hand back inherited members for
  // a name such as `constructor`.
  const named = Object.entries(chartMarkets).find(([name]) => name === market?.toLowerCase());
  if (named) return named[1];
  // Asked when the name settles nothing, as with `index`: HSI.HI then follows HK. An unlisted
  // suffix follows CN.
  const { suffix } = partsOf(normalized(zoltCode));
  if (['HK', 'HI'].includes(suffix)) return 'HK';
  if (US_FUTURES_EXCHANGE_SUFFIXES.includes(suffix)) return 'USF';
  if (['US', 'N', 'O', 'A', 'P', 'GI'].includes(suffix)) return 'US';
  return EU_EXCHANGE_SUFFIXES.includes(suffix) ? 'EU' : 'CN';
}
