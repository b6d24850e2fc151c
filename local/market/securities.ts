import { readFileSync } from 'node:fs';

/**
 * Where each kind stands in the catalog of securities: the first number is the region (1 mainland, 2 Hong Kong,
 * 4 abroad), the last one the kind. Currency pairs stand in none.
 */
const catalogs = {
  cn: '1|1|1|1|1|1',
  hk: '2|1|1|1|1|1',
  us: '4|1|1|1|1|1',
  indexcn: '1|1|1|1|1|21',
  indexhk: '2|1|1|1|1|21',
  indexus: '4|1|1|1|1|21',
  indexworld: '4|1|1|1|1|21',
  industry: '1|1|1|1|1|23',
  theme: '1|1|1|1|1|23',
  fundindex: '1|1|1|1|1|22',
  etf: '1|1|1|1|1|18',
  etfhk: '2|1|1|1|1|48',
  etfus: '4|1|1|1|1|51',
  fund: '1|1|1|1|1|20',
  money: '1|1|1|1|1|19',
  indexfuture: '1|1|1|1|1|13',
  future: '1|1|1|1|1|12',
  futureworld: '4|1|1|1|1|12',
  spot: '1|1|1|1|1|37',
  commodityindex: '1|1|1|1|1|25',
  forex: '',
};

export type SecurityKind = keyof typeof catalogs;

export interface Security {
  code: string;
  kind: SecurityKind;
  name: string;
  nameEn: string;
  catalog: string;
  /** Close of the last full trading day, in the currency of its market. */
  previousClose: number;
  /** Shares or fund units in issue; 0 for what has none. */
  shares: number;
  /** Codes of the industry and theme indices that it counts in. */
  sectors: string[];
}

function read(line: string): Security {
  const [code, kind, name, nameEn, previousClose, shares, sectors] = line.split(',');
  return {
    code,
    kind: kind as SecurityKind,
    name,
    nameEn,
    catalog: catalogs[kind as SecurityKind],
    previousClose: Number(previousClose),
    // The table counts in hundred millions.
    shares: Math.round(Number(shares) * 1e8),
    sectors: sectors ? sectors.split(' ') : [],
  };
}

const [, ...lines] = readFileSync(new URL('./securities.csv', import.meta.url), 'utf8')
  .trim()
  .split('\n');

export const securities: readonly Security[] = lines.map(read);

const byCode = new Map(securities.map((security) => [security.code, security]));

export const findSecurity = (code: string): Security | undefined => byCode.get(code.trim().toUpperCase());

/** Lists that pages ask for by number. */
const listedKinds: Record<string, SecurityKind> = {
  a001010100000000: 'cn',
  '1000017213000000': 'industry',
  a399010103000000: 'indexcn',
  '1000040976000000': 'indexhk',
  '1000044466000000': 'indexus',
};

/** The members of a numbered list, or of an industry or theme index by its code. */
export function sectorMembers(id: string): Security[] {
  const kind = listedKinds[id];
  return securities.filter((security) => (kind ? security.kind === kind : security.sectors.includes(id)));
}
