/*
 * Makes up a fixed range of bank products when the module loads. Some properties go round in turn
 * by a product's place, others are drawn by chance from a name made of the place and the property.
 * The same names give the same draws, so products stay alike from one start to the next.
 * findBankProduct looks them up by code.
 */
import { chance } from './chance';

/** What the wealth companies of the banks sell. */
export interface BankProduct {
  code: string;
  name: string;
  nameEn: string;
  issuer: Issuer;
  /** 624004001 to 624004005, from low to high. */
  risk: number;
  pattern: string;
  term: string;
  termEn: string;
  currency: string;
  /** The banks that sell it. */
  agencies: string[];
  /** Yuan. */
  scale: number;
  /**
   * Either a range in per cent or the name of an index.
   */
  benchmark: string;
  /** Last net value. */
  netValue: number;
  /** Days before the present one. */
  age: number;
}

interface Issuer {
  id: string;
  name: string;
  nameEn: string;
  /** Yuan. */
  scale: number;
}

const names =
  '招银理财 CMB Wealth;工银理财 ICBC Wealth;农银理财 ABC Wealth;中银理财 BOC Wealth;建信理财 CCB Wealth;兴银理财 CIB Wealth;信银理财 CITIC Wealth;交银理财 BOCOM Wealth;平安理财 Ping An Wealth;光大理财 Everbright Wealth;中邮理财 PSBC Wealth;浦银理财 SPDB Wealth;民生理财 CMBC Wealth;华夏理财 HXB Wealth;宁银理财 NBCB Wealth;南银理财;苏银理财 JSB Wealth;杭银理财 HZB Wealth;上银理财 BOS Wealth;徽银理财 HSB Wealth'.split(
    ';',
  );

/**
 * The first word is the name and the rest, if any, the English one, which may be empty;
 * bankProducts then fills in its own. Scale falls by 1e11 with each place, from 2.6e12 for the
 * first.
 */
export const issuers: readonly Issuer[] = names.map((entry, place) => {
  const [name, ...english] = entry.split(' ');
  return { id: `ISS${101 + place}`, name, nameEn: english.join(' '), scale: (26 - place) * 1e11 };
});

export const salesBanks =
  '2002177 中国农业银行;2002175 建设银行;2002176 中国工商银行;2002178 中国银行;1600036 招商银行;2002174 交通银行;1600000 浦发银行;1000001 平安银行;2010601 兴业银行;2010602 华夏银行;2010603 宁波银行;2010604 南京银行;2010605 江苏银行;2010606 杭州银行'
    .split(';')
    .map((entry) => {
      const [code, name] = entry.split(' ');
      return { code, name };
    });

/**
 * Repeats are weights: closed products take three turns in seven.
 */
const patterns = ['每日开放型', '定期开放型', '封闭型', '最短持有期', '封闭型', '其他半开放型', '封闭型'];
const terms = [
  ['每天', 'Daily'],
  ['7天(含)以内', 'Up to 7 Days'],
  ['7天-1个月(含)', '7 Days to 1 Month'],
  ['1-3个月(含)', '1 to 3 Months'],
  ['3-6个月(含)', '3 to 6 Months'],
  ['6-12个月(含)', '6 to 12 Months'],
  ['1-3年(含)', '1 to 3 Years'],
  ['3年以上', 'Over 3 Years'],
];
/**
 * Seven turns in ten are yuan; the place 4, the fifth product, is in US dollars.
 */
const currencies = [
  '人民币',
  '人民币',
  '人民币',
  '人民币',
  '美元',
  '人民币',
  '人民币',
  '港币',
  '人民币',
  '欧元',
];
const series = ['稳利', '安盈', '鑫享', '睿远', '悦享', '增利', '聚益', '恒盈', '灵动', '丰和'];
/**
 * Parallel to the Chinese series: one index picks from both, so they need the same order and
 * length.
 */
const seriesEn = 'Steady,Secure,Prosper,Vision,Joy,Growth,Harvest,Constant,Agile,Plenty'.split(',');

const COUNT = 200;

/** One issuer after another has its turn; the second of them sells two products out of three. */
const issuerOf = (place: number) => issuers[place % 3 === 1 && place < 120 ? 1 : place % issuers.length];

export const bankProducts: readonly BankProduct[] = Array.from({ length: COUNT }, (_, place) => {
  // Each property has its own named draw, so adding one leaves the others as they are, while a
  // changed name changes its values.
  const draw = (what: string) => chance(`bank product ${place} ${what}`);
  const pick = <Item>(items: readonly Item[], what: string) => items[Math.floor(items.length * draw(what))];
  const issuer = issuerOf(place);
  const pattern = patterns[place % patterns.length];
  // Products open daily take the first term, which the others can't draw.
  const [term, termEn] = pattern === '每日开放型' ? terms[0] : pick(terms.slice(1), 'term');
  const kind = Math.floor(series.length * draw('series'));
  const number = place + 1;
  // From 2 up to 4: a draw of 0.25 gives 2.5 and the text "2.50%-3.10%". Every sixth product names
  // an index instead.
  const low = 2 + 2 * draw('benchmark');
  return {
    code: `BF${String(260_000 + number)}.BWM`,
    name: `${issuer.name.slice(0, 2)}${series[kind]}${pattern === '封闭型' ? '封闭' : '开放'}${number}号`,
    nameEn: `${issuer.nameEn || 'NJB Wealth'} ${seriesEn[kind]} ${number}`,
    issuer,
    risk: 624_004_001 + Math.floor(5 * draw('risk') ** 2),
    pattern,
    term,
    termEn,
    currency: currencies[place % currencies.length],
    agencies: salesBanks.filter(({ name }) => draw(name) < 0.4).map(({ name }) => name),
    scale: Math.round(1e7 * 10 ** (3 * draw('scale'))),
    benchmark: place % 6 === 5 ? '中债综合财富指数收益率' : `${low.toFixed(2)}%-${(low + 0.6).toFixed(2)}%`,
    netValue: Number((1 + 0.2 * draw('value')).toFixed(4)),
    age: 300 + Math.floor(1200 * draw('age')),
  };
});

const byCode = new Map(bankProducts.map((product) => [product.code, product]));

/**
 * Codes are stored in capitals, so small letters and spaces around the code don't matter. Anything
 * unknown gives undefined.
 */
export const findBankProduct = (code: unknown): BankProduct | undefined =>
  byCode.get(String(code).trim().toUpperCase());
