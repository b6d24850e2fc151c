import { readFileSync } from 'node:fs';
import { bankProducts } from './bankProducts';
import { optionsOn } from './options';

/**
 * Where each kind stands in the catalog of securities: the first number is the region (1 mainland, 2 Hong Kong,
 * 4 abroad), the last one the kind. Currency pairs stand in none.
 */
const catalogs = {
  cn: '1|1|1|1|1|1',
  hk: '2|1|1|1|1|1',
  us: '4|1|1|1|1|1',
  tw: '3|1|1|1|1|1',
  indexcn: '1|1|1|1|1|21',
  indexhk: '2|1|1|1|1|21',
  indexus: '4|1|1|1|1|21',
  indexworld: '4|1|1|1|1|21',
  industry: '1|1|1|1|1|23',
  theme: '1|1|1|1|1|23',
  themehk: '2|1|1|1|1|23',
  industryus: '4|1|1|1|1|23',
  themeus: '4|1|1|1|1|24',
  fundindex: '1|1|1|1|1|22',
  etf: '1|1|1|1|1|18',
  etfhk: '2|1|1|1|1|48',
  etfus: '4|1|1|1|1|51',
  fund: '1|1|1|1|1|20',
  money: '1|1|1|1|1|19',
  bank: '1|1|1|1|1|56',
  indexfuture: '1|1|1|1|1|13',
  future: '1|1|1|1|1|12',
  futureworld: '4|1|1|1|1|12',
  spot: '1|1|1|1|1|37',
  option: '2|1|1|1|1|14',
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

const soldByBanks = bankProducts.map(({ code, name, nameEn, netValue }): Security => ({
  code,
  kind: 'bank',
  name,
  nameEn,
  catalog: catalogs.bank,
  previousClose: netValue,
  shares: 0,
  sectors: [],
}));

const listed = lines.map(read);
const withOptions = listed.filter(({ code }) => code === '0700.HK');

export const securities: readonly Security[] = listed.concat(
  soldByBanks,
  withOptions.flatMap((share) => optionsOn(share)),
);

const byCode = new Map(securities.map((security) => [security.code, security]));

/** Some systems write Hong Kong's codes with five digits and don't tell America's exchanges apart. */
const otherSpellings: [RegExp, string[]][] = [
  [/^0(\d{4}\.HK)$/, ['$1']],
  [/^(\w+)\.US$/, ['$1.O', '$1.N']],
];

export function findSecurity(code: string): Security | undefined {
  const written = code.trim().toUpperCase();
  const known = byCode.get(written);
  if (known) return known;
  const [spelling, ours] = otherSpellings.find(([form]) => form.test(written)) ?? [/^/, []];
  return ours.map((form) => byCode.get(written.replace(spelling, form))).find(Boolean);
}

/** Lists that pages ask for by number: all of a kind, and a few more. */
const lists: Record<string, { kind?: SecurityKind; further?: string[] }> = {
  a001010100000000: { kind: 'cn' },
  '1000017213000000': { kind: 'industry' },
  a399010103000000: { kind: 'indexcn' },
  '1000027054000000': { kind: 'themehk' },
  '1000046295000000': { kind: 'industryus' },
  '1000042703000000': { kind: 'themeus' },
  '1000040976000000': { kind: 'indexhk', further: ['0700.HK', '9988.HK', '3690.HK'] },
  '1000044466000000': { kind: 'indexus', further: ['AAPL.O', 'MSFT.O', 'NVDA.O', 'TSLA.O'] },
  /** Chinese companies and well-known ones, as the American market ranks them. */
  a005010700000000: { further: 'BABA.N PDD.O BIDU.O JD.O NIO.N'.split(' ') },
  a005010800000000: {
    further:
      'AAPL.O MSFT.O NVDA.O GOOGL.O AMZN.O META.O AVGO.O NFLX.O AMD.O INTC.O COST.O PEP.O JPM.N V.N WMT.N KO.N'.split(
        ' ',
      ),
  },
  /** The next months of a product. */
  a599010202000000: {
    further: 'CU2701.SHF CU2702.SHF CU2703.SHF CU2704.SHF CU2705.SHF CU2706.SHF'.split(' '),
  },
  '1000009230000000': { further: ['GC2702.CMX', 'GC2704.CMX', 'GC2706.CMX'] },
  a599010a02000000: { further: ['CL2702.NYM', 'CL2703.NYM', 'CL2704.NYM'] },
  /** What makes memory chips and, for others who ask by this number, what mines digital money. */
  '1000041873000000': { further: 'MU.O AVGO.O COIN.O MSTR.O MARA.O HOOD.O'.split(' ') },
  /** Gold, and what else the panes of commodities and of digital money list. */
  '1000051348000000': { further: '601899.SH 600547.SH 600489.SH 600988.SH 002155.SZ'.split(' ') },
  '1000002548000000': { further: 'CL.NYM B.IPE NG.NYM HO.NYM RB.NYM'.split(' ') },
  '1000002550000000': { further: 'CA.LME AH.LME ZS.LME NI.LME HG.CMX GC.CMX SI.CMX'.split(' ') },
  '1000002551000000': { further: 'C.CBT W.CBT S.CBT SM.CBT BO.CBT'.split(' ') },
  '1000009335000000': { further: 'FU.SHF BU.SHF RU.SHF TA.CZC MA.CZC PP.DCE JM.DCE'.split(' ') },
  '1000009336000000': { further: 'CU.SHF AL.SHF ZN.SHF PB.SHF NI.SHF SS.SHF'.split(' ') },
  '1000009337000000': { further: 'M.DCE P.DCE JD.DCE LH.DCE CF.CZC SR.CZC AP.CZC'.split(' ') },
  '1000009334000000': { further: ['AU.SHF', 'AG.SHF'] },
  '1000041013000000': { further: ['CL.NYM', 'B.IPE', 'SC00.INE'] },
  '1000041218000000': { further: ['601857.SH', '600028.SH', '600938.SH'] },
  '1000074402000000': {
    further: '3042.HK 3439.HK 3046.HK 3009.HK 3179.HK 3066.HK 3068.HK 3460.HK 3008.HK 3430.HK'.split(' '),
  },
  '1000056450000000': { further: 'IBIT.O FBTC.A GBTC.P ARKB.A ETHA.O BITO.P ETHE.P'.split(' ') },
  '1000011288000000': { further: ['600570.SH', '002152.SZ', '300468.SZ'] },
  '1000031979000000': { further: ['0863.HK', '1611.HK', '0434.HK'] },
};

const isSector = ({ kind }: Security) => /^(industry|theme)/.test(kind);

/** The number under which an industry or theme index stands for the list of its members. */
export const guidOf = (security: Security): string | null =>
  isSector(security) ? `1000${security.code.split('.')[0].padEnd(12, '0')}` : null;

const members = new Map(
  securities
    .filter(isSector)
    .map(({ code }) => [code, securities.filter(({ sectors }) => sectors.includes(code))]),
);
const byGuid = new Map(securities.filter(isSector).map((sector) => [guidOf(sector), sector.code]));

/** The members of an industry or theme index; none for any other security. */
export const membersOf = ({ code }: Security): readonly Security[] => members.get(code) ?? [];

/** What stands in a list: by its number, by an index's code or GUID, or by a place in the catalog. */
export function sectorMembers(id: string): Security[] {
  const list = lists[id];
  if (list) {
    const further = list.further?.flatMap((code) => findSecurity(code) ?? []) ?? [];
    return securities.filter(({ kind }) => kind === list.kind).concat(further);
  }
  const ofIndex = members.get(byGuid.get(id) ?? id);
  // A place in the catalog lists what is traded there, not the boards that stand beside it.
  return ofIndex ?? (id ? securities.filter((one) => one.catalog === id && !isSector(one)) : []);
}

/** What a fund of its own market follows, up and down. */
const followed = new Map(
  (
    '510300 159919 510330 510310 000300.SH, 510500 000905.SH, 510050 000016.SH, 159915 399006.SZ, 588000 000688.SH, ' +
    '512100 000852.SH, 2800 HSI.HI, 3033 HSTECH.HI, QQQ NDX.GI, SPY SPX.GI'
  )
    .split(', ')
    .flatMap((entry) => {
      const numbers = entry.split(' ');
      const index = numbers.pop()!;
      return numbers.map((number) => [number, index] as const);
    }),
);

export const followedBy = ({ code, kind }: Security): Security | undefined =>
  kind.startsWith('etf') ? findSecurity(followed.get(code.split('.')[0]) ?? '') : undefined;

/** The whole market trades what its two exchanges trade. */
const together: Record<string, string[]> = { '881001.QZ': ['000001.SH', '399001.SZ'] };

/** Whose trades an index adds up; none where it has trades of its own. */
export const tradedIn = (security: Security): readonly Security[] =>
  together[security.code]?.flatMap((code) => findSecurity(code) ?? []) ?? membersOf(security);

/** In front of “index” and “sector”, which some names have already. */
export const sectorName = ({ name }: Security): string => name.replace(/指数$/, '');
