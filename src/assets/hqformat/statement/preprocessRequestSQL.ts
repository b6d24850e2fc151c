/*
 * Works out which columns a statement lacks for its formats and writes them into its column list.
 * The requested columns are turned into format names, `ask` tells what those need, and a quote
 * view needs its identity columns besides. What the statement already has is left out, and the new
 * text is parsed again to learn its final columns. Each failure returns the original statement
 * with an error instead of throwing.
 */
import { createScopeLogger } from '../../drumo/logging/createScopeLogger';
import { sqlLogFields } from '../../drumo/logging/logFields';
import type { Dependencies, PreprocessRequest, PreprocessResult } from '../FormatMessage';
import { formatNameOf } from '../formatNameOf';
import { SQLEnhancer } from './SQLEnhancer';

/** Every quote view names its securities and their types. */
const IDENTITY_COLUMNS = ['zoltcode', 'name', 'name_en', 'zolttype', 'catalog'];

const log = createScopeLogger('HQFormat.FormatManager');

/** For each format the columns that it needs. */
type AskDependencies = (formatNames: string[]) => string[][];

const isQvSelectSQL = (sql: string) => /^\s*QVSELECT\b/i.test(sql);

/** Adds the columns to a statement without which its table couldn't be formatted. */
export function preprocessRequestSQL(request: PreprocessRequest, ask: AskDependencies): PreprocessResult {
  const { sql, hqEnable, needFormatFields = [] } = request;
  const unchanged = { sql, fields: [], dependencies: {} };
  if (!hqEnable) return { ...unchanged, success: false, error: '未启用格式化或需要格式化字段为空' };
  const isQuoteView = isQvSelectSQL(sql);
  // A quote view goes on even without formats, because its identity columns may be missing.
  if (needFormatFields.length === 0 && !isQuoteView) return { ...unchanged, success: true };
  const parsed = SQLEnhancer.parseSQL(sql);
  if (!parsed) {
    log.warn('preprocess sql parse failed', sqlLogFields(sql));
    return { ...unchanged, success: false, error: 'SQL 解析失败' };
  }

  const dependencies = getBatchDependenciesByFieldNames(request, ask);
  // Needs come before the identity columns, and this is the order in which they are appended. The
  // set drops what several formats share.
  const needed = new Set([...Object.values(dependencies).flat(), ...(isQuoteView ? IDENTITY_COLUMNS : [])]);
  // These are the displayed names: `match AS m` counts as "m", so a needed "match" would still be
  // added.
  const known = parsed.fields.map((name) => name.toLowerCase());
  const missing = Array.from(needed).filter((name) => !known.includes(name.toLowerCase()));
  // Returned before rebuilding, which would put the column list in lower case.
  if (missing.length === 0) return { success: true, sql, fields: parsed.fields, dependencies };

  const rebuilt = SQLEnhancer.rebuildSQL(sql, parsed, missing);
  const fields = SQLEnhancer.parseSQL(rebuilt)?.fields;
  if (fields) return { success: true, sql: rebuilt, fields, dependencies };
  log.warn('preprocess rebuilt sql parse failed', sqlLogFields(sql));
  return { success: false, error: 'rebuildSQL 解析失败', sql, fields: parsed.fields, dependencies };
}

/** Columns without a format come first, and need nothing. */
function getBatchDependenciesByFieldNames(
  { needFormatFields = [], formatEx }: PreprocessRequest,
  ask: AskDependencies,
): Dependencies {
  const columns = needFormatFields.map((name) => {
    // The options in `formatEx` are looked up by the lower-case name, so their keys must be in
    // lower case.
    const column = name.toLowerCase();
    return { column, format: formatNameOf(name, formatEx?.[column]) };
  });
  const formatted = columns.filter(({ format }) => format);
  const formats = formatted.map(({ format }) => format);
  const answers = formats.length > 0 ? ask(formats) : [];
  // Answers match the formats by position. Two columns of the same format both find the first
  // answer, and a format without an answer needs nothing.
  const needs = (format: string) =>
    (answers[formats.indexOf(format)] ?? []).map((name) => name.toLowerCase());
  return Object.fromEntries([
    ...columns.filter(({ format }) => !format).map(({ column }) => [column, []]),
    ...formatted.map(({ column, format }) => [column, needs(format)]),
  ]) as Dependencies;
}
