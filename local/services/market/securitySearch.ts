/*
 * Answers a search box: the typed text is trimmed and lowercased, then compared with the code and
 * both names of each security. Hits are graded, sorted by grade and cut to a fixed number before
 * they become rows in the shape of the reply. Without a usable text the reply is a fixed list
 * instead.
 */
import { securities, type Security, type SecurityKind } from '../../market/securities';
import { signedIn, type Service } from '../../service';

const ENGLISH = '102';
const RESULTS = 20;

/** How the search service numbers the kinds; sectors have a word. */
const marketTypes: Record<SecurityKind, number | string> = {
  cn: 1,
  hk: 38,
  us: 64,
  tw: 40,
  indexcn: 65,
  indexhk: 66,
  indexus: 67,
  indexworld: 68,
  industry: 'ID_CATEGORY_SECTOR',
  theme: 'ID_CATEGORY_SECTOR',
  themehk: 'ID_CATEGORY_SECTOR',
  industryus: 'ID_CATEGORY_SECTOR',
  themeus: 'ID_CATEGORY_SECTOR',
  fundindex: 65,
  etf: 18,
  etfhk: 48,
  etfus: 51,
  fund: 20,
  money: 19,
  bank: 56,
  indexfuture: 13,
  future: 12,
  futureworld: 12,
  spot: 37,
  commodityindex: 65,
  forex: 17,
  option: 14,
};

/** What people look for before they have typed anything. */
const popular =
  '600519.SH 300750.SZ 0700.HK 000001.SH 601318.SH NVDA.O 600036.SH 510300.SH 002594.SZ 9988.HK'.split(' ');

/** Lower is better; undefined: no match. */
function rank({ code, name, nameEn }: Security, text: string): number | undefined {
  const fields = [code, name, nameEn].map((field) => field.toLowerCase());
  // A code counts as exact without its market suffix: "600519" gives 0 for 600519.SH, whereas
  // "60051" only gives 1.
  if (fields.includes(text) || fields[0].startsWith(`${text}.`)) return 0;
  if (fields.some((field) => field.startsWith(text))) return 1;
  return fields.some((field) => field.includes(text)) ? 2 : undefined;
}

function find(key: string): Security[] {
  const text = key.trim().toLowerCase();
  // A lone "0" is treated like no text. Popular codes missing from the securities drop out,
  // because flatMap flattens the empty array.
  if (text === '' || text === '0')
    return popular.flatMap((code) => securities.find((security) => security.code === code) ?? []);
  // Options never appear in results. The sort is stable, so hits of equal rank keep the order of
  // the securities table, and it works on a new array, leaving that table as it is.
  return securities
    .filter(({ kind }) => kind !== 'option')
    .map((security) => ({ security, rank: rank(security, text) }))
    .filter((hit) => hit.rank !== undefined)
    .sort((a, b) => a.rank! - b.rank!)
    .slice(0, RESULTS)
    .map(({ security }) => security);
}

export const service: Service = {
  routes: {
    'GET /api/assets/stock-search/alertWeb/keySpirit/SF': signedIn(({ query }) => ({
      code: 0,
      success: true,
      data: find(query.get('key') ?? '').map(({ code, kind, name, nameEn }) => ({
        zoltCode: code,
        name: query.get('lang') === ENGLISH ? nameEn : name,
        marketType: marketTypes[kind],
      })),
    })),
  },
};
