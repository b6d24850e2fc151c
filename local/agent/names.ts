import { findSecurity, securities, type Security } from '../market/securities';

export interface NamedSecurity {
  security: Security;
  /** As it stands in the text, from `start` on. */
  name: string;
  start: number;
}

/** What people call them. */
const nicknames = `
茅台 600519.SH, 宁德 300750.SZ, 招行 600036.SH, 工行 601398.SH, 建行 601939.SH, 农行 601288.SH, 中行 601988.SH,
平安 601318.SH, 格力 000651.SZ, 美的 000333.SZ, 海尔 600690.SH, 伊利 600887.SH, 隆基 601012.SH, 恒瑞 600276.SH,
迈瑞 300760.SZ, 万科 000002.SZ, 顺丰 002352.SZ, 讯飞 002230.SZ, 中兴 000063.SZ, 紫金 601899.SH, 立讯 002475.SZ,
中石油 601857.SH, 中石化 600028.SH, 中海油 600938.SH, 汾酒 600809.SH, 腾讯 0700.HK, 阿里 9988.HK, 小米 1810.HK,
港交所 0388.HK, 汇丰 0005.HK, 脸书 META.O, 沪指 000001.SH, 恒指 HSI.HI, 纳指 IXIC.GI, 标普 SPX.GI,
AI 884036.QZ, 半导体 884160.QZ, 新能源车 884126.QZ, 创新药 884091.QZ, 券商 801790.SI, 医药 801150.SI,
Moutai 600519.SH, Meta META.O, Google GOOGL.O, Berkshire BRK_B.N, Semiconductors 884160.QZ, Liquor 884076.QZ,
黄金 AU.SHF, 港股 HSI.HI, 美股 SPX.GI, Hong Kong HSI.HI, Wall Street SPX.GI, Nasdaq IXIC.GI, Hang Seng HSI.HI, Ping An 601318.SH, Pharma 801150.SI,
Muyuan 002714.SZ, Zijin 601899.SH, Midea 000333.SZ, Gree 000651.SZ, Haier 600690.SH, Wuliangye 000858.SZ, Yili 600887.SH, Hengrui 600276.SH, Mindray 300760.SZ, Vanke 000002.SZ
`;

const byName = new Map<string, Security>();

function learn(name: string, security: Security): void {
  const known = name.toLowerCase();
  if (known.length > 1 && !byName.has(known)) byName.set(known, security);
}

for (const security of securities) {
  const { code, name, nameEn, kind } = security;
  learn(code, security);
  learn(name, security);
  // Share classes and the word "index" are left out when people talk: 小米集团-W, 白酒指数.
  learn(name.replace(/-[A-Z]+$|(?<=\p{Script=Han})A$|指数$/u, ''), security);
  learn(nameEn, security);
  if (kind === 'cn') learn(code.slice(0, 6), security);
}
for (const entry of nicknames.trim().split(/,\s*/)) {
  const [, name, code] = /^(.+) (\S+)$/.exec(entry)!;
  learn(name, findSecurity(code)!);
}

const escape = (text: string) => text.replace(/[\\^$.*+?()[\]{}|]/g, '\\$&');

const names = [...byName.keys()].sort((a, b) => b.length - a.length);
const oneOf = (isLatin: boolean) =>
  names
    .filter((name) => /^[\w.]/.test(name) === isLatin)
    .map(escape)
    .join('|');

/**
 * The longest name wins: 招商银行 is no bank in general. Latin names are whole words. A name may also be made of the
 * ends of two words: 增长和盈利.
 */
const anyName = new RegExp(
  `(?<![\\w.])(?:${oneOf(true)})(?![\\w]|\\.\\w)|(?!(?<=增|成|事|行|延|专|特)长和)(?:${oneOf(false)})`,
  'gi',
);

/** Written small, these are words like any other. */
const WORDS = new Set(['strategy', 'visa']);

export const findNames = (text: string): NamedSecurity[] =>
  [...text.matchAll(anyName)]
    .filter(([name]) => !WORDS.has(name))
    .map(({ 0: name, index }) => ({ security: byName.get(name.toLowerCase())!, name, start: index }));

const entityTypes: Partial<Record<Security['kind'], string>> = {
  cn: 'stockCN',
  hk: 'stockHK',
  us: 'stockUS',
  etf: 'fund',
  fund: 'fund',
  money: 'fund',
};

const codePoints = (text: string) => Array.from(text).length;

/** The companies and funds of each line that isn't empty; positions count code points, the last one included. */
export const entitiesOf = (text: string) =>
  text
    .split('\n')
    .filter((line) => line.trim())
    .map((line) =>
      findNames(line).flatMap(({ security, name, start }) => {
        const type = entityTypes[security.kind];
        const startIndex = codePoints(line.slice(0, start));
        const endIndex = startIndex + codePoints(name) - 1;
        return type ? { entity: name, startIndex, endIndex, id: security.code, type } : [];
      }),
    );
