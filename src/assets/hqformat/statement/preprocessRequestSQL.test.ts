/*
 * Runs statements through the preparation and compares the rewritten text, the returned columns
 * and the needs of each format. The formats come from a small configuration loaded once before the
 * tests, and their needs from a table that takes the module's place. The last test asks separately
 * whether a statement's columns differ from known ones.
 */
import { beforeAll, expect, it, vi } from 'vitest';
import { FieldDefConfigManager } from '../FieldDefConfigManager';
import type { PreprocessRequest } from '../FormatMessage';
import { preprocessRequestSQL } from './preprocessRequestSQL';
import { shouldUpdateDependencies } from './SQLEnhancer';

/**
 * Keyed in lower case, as format names are asked for that way. The capitals of PRECLOSE show that
 * needs are lowered too.
 */
const needs: Record<string, string[]> = { lastprice: ['mpm', 'PRECLOSE'], plain: [] };
const prepare = (sql: string, needFormatFields: string[] = [], more: Partial<PreprocessRequest> = {}) =>
  preprocessRequestSQL({ sql, hqEnable: true, needFormatFields, ...more }, (names) =>
    names.map((name) => needs[name]),
  );

beforeAll(() => {
  vi.spyOn(console, 'warn').mockReturnValue();
  FieldDefConfigManager.loadFieldConfig({ MATCH: 'LastPrice', VOLUME: 'plain' });
});

const IDENTITY = 'zoltcode, name, name_en, zolttype, catalog';

// A null means that the statement must come back exactly as it was, capitals included. In the
// second case `from_date` must not be taken for the clause FROM, and the alias M makes the column
// known as "m". The fifth names one column twice and still gets its needs once. The last isn't
// parsed at all, since it asks for no formats and is no QVSELECT.
it.each([
  [
    'QVSELECT MATCH,NAME ZCODES ("A") LATENCY(500 MS)',
    [],
    'QVSELECT match, name, zoltcode, name_en, zolttype, catalog ZCODES ("A") LATENCY(500 MS)',
  ],
  [
    "qvselect ROW 1 TO 20 MATCH AS M, from_date\n  ZSECTORS('1')",
    ['m', 'match'],
    `qvselect ROW 1 TO 20 match as m, from_date, mpm, preclose, ${IDENTITY} ZSECTORS('1')`,
  ],
  [`QVSELECT Name_EN, Catalog, ZOLTTYPE, name, ZoltCode ZCODES('a')`, [], null],
  ["MDSELECT HISDATE LAST -5 TO LAST time, CLOSE AS c ZCODE 'A'", ['VOLUME'], null],
  [
    'MDSELECT LAST 5 TO 9 time, match FROM day',
    ['MATCH', 'match'],
    'MDSELECT LAST 5 TO 9 time, match, mpm, preclose FROM day',
  ],
  ['TREE anything at all', [], null],
])('prepares %j for the formats of %j', (sql, needFormatFields, rebuilt) => {
  expect(prepare(sql, needFormatFields)).toMatchObject({ success: true, sql: rebuilt ?? sql });
});

it('tells which columns each format needs, and none for a column that the page formats', () => {
  // `volume` would have the format "plain", but the page formats it; `open` has only the format
  // given here, and `other` has none.
  const formatEx = { volume: { customFormat: true }, open: { hqformat: 'LastPrice' } };
  expect(prepare('SELECT match FROM x', ['Match', 'VOLUME', 'open', 'other'], { formatEx })).toEqual({
    success: true,
    sql: 'SELECT match, mpm, preclose FROM x',
    fields: ['match', 'mpm', 'preclose'],
    dependencies: { volume: [], other: [], match: ['mpm', 'preclose'], open: ['mpm', 'preclose'] },
  });
});

// The leading blank in the first case still counts as a quote view, but the parser wants the
// keyword at the very start.
it.each([
  [' QVSELECT match ZCODES("A")', [], {}, 'SQL 解析失败'],
  ['UPDATE match FROM x', ['match'], {}, 'SQL 解析失败'],
  ['SELECT match', ['match'], {}, 'SQL 解析失败'],
  ['QVSELECT match ZCODES("A")', [], { hqEnable: false }, '未启用格式化或需要格式化字段为空'],
])('leaves %j alone', (sql, needFormatFields, more, error) => {
  expect(prepare(sql, needFormatFields, more)).toEqual({
    success: false,
    error,
    sql,
    fields: [],
    dependencies: {},
  });
});

// Case doesn't matter, and equal numbers of columns aren't enough: `open` is not among the known
// ones.
it.each([
  ['SELECT match, Name FROM x', ['MATCH', 'name'], { success: true, needUpdate: false }],
  ['SELECT match, open FROM x', ['match', 'name'], { success: true, needUpdate: true }],
  ['SELECT match FROM x', undefined, { success: true, needUpdate: true, newFields: ['match'] }],
  ['UPDATE x', ['match'], { success: false, newFields: [] }],
])('tells whether %j has other columns than %j', (sql, known, answer) => {
  expect(shouldUpdateDependencies(sql, known)).toMatchObject(answer);
});
