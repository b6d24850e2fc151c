import type { Column, ColumnKind, Table, Value } from '../../local/market/frames';

const ROWS = 500;
/** Share of the rows in which a push changes something. */
const CHANGED = 0.3;

/** The columns of the live quotes, by kind. */
const columnsByKind: [ColumnKind, string][] = [
  ['text', 'ZOLTCODE NAME NAME_EN MARKETTYPE CATALOG MPM FUNDTYPE FUNDRISKLEVEL TRADINGSTATUS'],
  [
    'price',
    'MATCH PRECLOSE OPEN HIGH LOW CHANGE WEEK52HIGH WEEK52LOW IOPV AVERAGEPRICE HIGHLIMIT LOWLIMIT IPOPRICE',
  ],
  [
    'number',
    'CHANGERANGE CHANGE120DAYS CHANGE250DAYS CHANGEHANDRATE TURNOVER CAPITALMARKETVALUE CAPITALMARKETVALUE2 ' +
      'LISTEDMARKETVALUE PREMIUMDISCOUNTRATE FUNDOVERALLPREMIUMRATE ZLIANGBI LIANGBI WEIBI EARNINGPERSHARE EPS_TTM_LC ' +
      'FORECASTEARNINGSPERSHARE1 PE_TTM PE_PORJECTED FLUCTUATION AFTERTURNOVER PB_MRQ CHANGEIPO CHANGEYEARBEGIN PREMINUTE_T DIVIDENDYIELDRATIO',
  ],
  [
    'integer',
    'VOLUME DELTAVOLUME FREESHARES TOTALCAPITAL CURRENCYCAPITAL WEICHA TOTALBIDVOLUME TOTALASKVOLUME AFTERVOLUME ' +
      'UPTOTAL DOWNTOTAL SAMETOTAL CURRENTTRANSACTIONCOUNT POSITION POSITIONCHANGE',
  ],
  ['time', 'TIME'],
];
const columns: Column[] = columnsByKind.flatMap(([kind, names]) =>
  names.split(' ').map((name) => ({ name, kind, decimals: 2 })),
);

/** Seeded, so that every run measures the same tables. */
function dice(seed: number): () => number {
  let state = seed;
  return () => {
    state = (state * 48_271) % 2_147_483_647;
    return state / 2_147_483_647;
  };
}

const hundredths = (value: number) => Math.round(value * 100) / 100;

/** Complete tables, each a push later than the one before: half of a changed row's numbers are new. */
export function quoteTables(count: number): Table[] {
  const draw = dice(11);
  const value = ({ name, kind }: Column, row: number): Value => {
    if (name === 'ZOLTCODE') return `${600_000 + row}.SH`;
    if (name === 'NAME') return `证券名称${row % 100}`;
    if (name === 'MPM') return '0.01';
    if (kind === 'text') return 'A1';
    if (kind === 'price') return hundredths(3 + draw() * draw() * 300);
    if (kind === 'number') return hundredths(name.includes('VALUE') ? draw() * 4e10 : (draw() - 0.4) * 100);
    return kind === 'time' ? 1_767_605_460_000 + Math.floor(draw() * 1e7) : Math.floor(draw() * draw() * 9e8);
  };
  let rows = Array.from({ length: ROWS }, (_, row) => columns.map((column) => value(column, row)));
  return Array.from({ length: count }, () => {
    rows = rows.map((cells, row) =>
      draw() < CHANGED
        ? cells.map((cell, index) =>
            columns[index].kind !== 'text' && draw() < 0.5 ? value(columns[index], row) : cell,
          )
        : cells,
    );
    return { columns, rows, total: ROWS, firstRow: 1 };
  });
}
