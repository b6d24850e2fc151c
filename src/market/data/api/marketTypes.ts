export type SecurityCategory = 'stock' | 'fund' | 'index' | 'bond' | 'derivative' | 'other';

type Labels = readonly [zh: string, en: string];

interface MarketType {
  category: SecurityCategory;
  /** By the exchange in the code where one number covers several. */
  labels: Labels | ((code: string) => Labels);
}

const exchangeLabels = (letter: 'A' | 'B') => (code: string) => {
  if (code.includes('.SZ')) return [`深${letter}`, `SZSE${letter}`] as const;
  if (letter === 'A' && code.includes('.BJ')) return ['京A', 'BSEA'] as const;
  return [`沪${letter}`, `SSE${letter}`] as const;
};

/** How the search service numbers the kinds of securities. */
const table: [numbers: number[], category: SecurityCategory, labels: MarketType['labels']][] = [
  [[1, 46, 75, 88], 'stock', exchangeLabels('A')],
  [[71, 73], 'stock', ['沪A', 'SSEA']],
  [[2], 'stock', exchangeLabels('B')],
  [[18, 19, 20, 48, 49, 50, 51, 52, 53], 'fund', ['基金', 'FUND']],
  [[65, 66, 67, 68, 69, 21, 22, 23, 24, 25], 'index', ['指数', 'INDEX']],
  [[38, 47], 'stock', ['港股', 'HK']],
  [[3], 'stock', ['中概', 'CCS']],
  [[39], 'stock', ['三板', 'OTC']],
  [[64], 'stock', ['美股', 'US']],
  [[40], 'stock', ['台股', 'TW']],
  [[41], 'stock', ['外股', 'FS']],
  [[4, 5, 6, 7, 8, 9, 10, 11, 85], 'bond', ['债券', 'BOND']],
  [[12, 13, 14, 15, 16, 82, 83, 89], 'derivative', ['期货', 'FUT']],
  [[17], 'other', ['外汇', 'FX']],
  [[42, 43, 55, 56, 57, 58, 59], 'other', ['理财', 'WM']],
  [[44, 45], 'other', ['私募', 'PE']],
  [[54], 'other', ['信托', 'TRUST']],
  [[26, 27], 'other', ['利率', 'INT']],
  [[28, 29, 30, 31, 60, 61, 62, 63, 91], 'derivative', ['权证', 'WAR']],
  [[32, 33, 34, 35, 36, 90], 'derivative', ['期权', 'OPT']],
  [[37], 'other', ['现货', 'PHYS']],
  [[74, 999, 72, 76], 'other', ['企业', 'ENT']],
  [[77], 'fund', ['REIT', 'REIT']],
  [[86], 'stock', ['优A', 'PFD']],
  [[87], 'stock', ['股票', 'STOCK']],
];

const byNumber = new Map<number, MarketType>(
  table.flatMap(([numbers, category, labels]) =>
    numbers.map((number) => [number, { category, labels }] as const),
  ),
);

/** Some kinds are words. */
const byWord = new Map<string, MarketType>([
  ['ID_CATEGORY_SECTOR', { category: 'other', labels: ['板块', 'SEC'] }],
  ['ID_CATEGORY_COMMAND', { category: 'other', labels: ['命令', 'CMD'] }],
  ['ID_CATEGORY_LAYOUT', { category: 'other', labels: ['布局', 'DISTR'] }],
  ['ID_CATEGORY_INDUSTRY_CHAIN', { category: 'other', labels: ['行业', 'IND'] }],
  ['BOND_OWNER', { category: 'bond', labels: ['债券', 'BOND'] }],
]);

const UNNAMED: MarketType = { category: 'other', labels: ['', ''] };
const FORMER: MarketType = { category: 'other', labels: ['曾用', 'PRIOR'] };
const UNKNOWN: MarketType = { category: 'other', labels: ['其他', 'OTHER'] };

function marketTypeOf(value: unknown): MarketType {
  const text = String(value ?? '').trim();
  if (!text) return UNNAMED;
  const number = Number.parseInt(text, 10);
  if (number === 0) return UNNAMED;
  return byWord.get(text) ?? (number < 0 ? FORMER : (byNumber.get(number) ?? UNKNOWN));
}

/** The label and the category of a market type as the search service sends it. */
export function findMarketType(marketType: unknown, code: string, isEnglish: boolean) {
  const { category, labels } = marketTypeOf(marketType);
  const [zh, en] = typeof labels === 'function' ? labels(code.toUpperCase()) : labels;
  return { category, label: isEnglish ? en : zh };
}
