/*
 * Builds tables of market data and writes them out as CSV together with a description of their
 * columns. `dataTable` chooses by its `content` between the indices, a group of related securities
 * and the daily history of one security. The tables share one shape, so `csvOf` and `columnsOf`
 * work on whichever was built. The language decides the wording and also the scale of large
 * amounts.
 */
import { pastDays } from '../../market/history';
import { sectorMembers, type Security } from '../../market/securities';
import { tradingDay } from '../../market/sessions';
import { factsOf, nameOf, ofKind, peersOf, wording, type Language } from '../writing/facts';

/**
 * The cells of a row follow the order of `columns`, which the types do not enforce: a column added
 * in one place needs its cell in the other. Units belong to the column, and the cells hold bare
 * numbers.
 */
export interface DataTable {
  title: string;
  columns: { name: string; type: 'string' | 'double' | 'char8date'; unit?: string }[];
  rows: (string | number)[][];
}

/**
 * 3.14159 becomes 3.14. An unknown value becomes an empty cell and not 0, which would read as a
 * figure.
 */
const twoPlaces = (value: number | undefined) => (value === undefined ? '' : Math.round(value * 100) / 100);

/** A year of trading days, the latest first. */
function history(security: Security, language: Language): DataTable {
  const say = wording(language);
  // The source runs from the oldest day to the latest, so the end of it is taken and turned round.
  // `slice` makes a copy, without which `reverse` would turn the source array itself.
  const days = pastDays(security).slice(-250).reverse();
  // Eight digits as `char8date` wants them: 2024-01-31 becomes 20240131. The first row asks for 1
  // day back, the second for 2, so the dates fit only while `days` has no gaps.
  const dateOf = (back: number) => new Date(tradingDay(back)).toISOString().slice(0, 10).replace(/-/g, '');
  // The divisor of the turnover and the unit of its column both hang on the language, 1e8 for 亿元
  // and 1e6 for m, and must change together. A close of 102 after 100 gives a change of 2.
  return {
    title: say(`${security.name}日线`, `${security.nameEn}, daily`),
    columns: [
      { name: say('日期', 'Date'), type: 'char8date' },
      { name: say('开盘', 'Open'), type: 'double' },
      { name: say('最高', 'High'), type: 'double' },
      { name: say('最低', 'Low'), type: 'double' },
      { name: say('收盘', 'Close'), type: 'double' },
      { name: say('涨跌幅', 'Change'), type: 'double', unit: '%' },
      { name: say('成交额', 'Turnover'), type: 'double', unit: say('亿元', 'm') },
    ],
    rows: days.map(({ open, high, low, close, previousClose, turnover }, index) => [
      dateOf(index + 1),
      open,
      high,
      low,
      close,
      twoPlaces((close / previousClose - 1) * 100),
      twoPlaces(turnover / (language === 'zh' ? 1e8 : 1e6)),
    ]),
  };
}

/**
 * One row for each security, in the order of the list. An unknown market value skips the division
 * and ends as an empty cell; a known one is divided by 1e8 in Chinese and 1e9 otherwise, to match
 * the unit of the column.
 */
function quotes(title: string, list: readonly Security[], language: Language): DataTable {
  const say = wording(language);
  return {
    title,
    columns: [
      { name: say('名称', 'Name'), type: 'string' },
      { name: say('代码', 'Code'), type: 'string' },
      { name: say('现价', 'Price'), type: 'double' },
      { name: say('今日涨跌幅', 'Today'), type: 'double', unit: '%' },
      { name: say('近 20 日', '20 days'), type: 'double', unit: '%' },
      { name: say('市盈率', 'P/E'), type: 'double', unit: say('倍', 'times') },
      { name: say('总市值', 'Market value'), type: 'double', unit: say('亿', 'bn') },
    ],
    rows: list
      .map(factsOf)
      .map((facts) => [
        nameOf(facts.security, language),
        facts.security.code,
        facts.close,
        twoPlaces(facts.changePercent),
        twoPlaces(facts.month),
        twoPlaces(facts.earningsMultiple),
        twoPlaces(facts.marketValue && facts.marketValue / (language === 'zh' ? 1e8 : 1e9)),
      ]),
  };
}

export function dataTable(content: string, securities: readonly Security[], language: Language): DataTable {
  // The first security gives the name, the history and the peers; the others count only in the
  // list of peers.
  const [security] = securities;
  const say = wording(language);
  const name = nameOf(security, language);
  if (content === 'market') {
    return quotes(say('主要指数', 'Main indices'), ofKind('indexcn', 'indexhk', 'indexus'), language);
  }
  // Whatever is neither 'market' nor 'peers' gets the history, so an unknown `content` raises no
  // error.
  if (content !== 'peers') return history(security, language);
  // A code that has members is shown through them. Otherwise the given securities come first and
  // peers fill up to eight; the set drops repeated objects before the cut.
  const members = sectorMembers(security.code);
  return members.length
    ? quotes(say(`${name}成分股`, `${name}: members`), members, language)
    : quotes(
        say(`${name}与同业`, `${name} and its peers`),
        [...new Set([...securities, ...peersOf(security, 8)])].slice(0, 8),
        language,
      );
}

/**
 * Quotes a cell only where a quote, comma or line feed would break the row, and doubles the quotes
 * inside: `a "b", c` becomes `"a ""b"", c"`.
 */
const quoted = (cell: string | number) => {
  const text = String(cell);
  return /[",\n]/.test(text) ? `"${text.replace(/"/g, '""')}"` : text;
};

/**
 * The header goes through the same quoting as the rows. Units are absent here; they travel in
 * `columnsOf`.
 */
export const csvOf = ({ columns, rows }: DataTable): string =>
  [columns.map(({ name }) => name), ...rows].map((row) => row.map(quoted).join(',')).join('\n');

/** What stands beside a CSV file and says what its columns mean. */
export const columnsOf = ({ title, columns }: DataTable) => ({
  Headers: columns.map(({ name, type, unit = '' }) => ({
    Name: name,
    DataType: type,
    Unit: unit,
    Dimensions: unit,
    Parameters: [],
  })),
  SourceType: 'common',
  NewName: title,
});
