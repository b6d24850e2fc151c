import { createScopeLogger } from '../../drumo/logging/createScopeLogger';
import { sqlLogFields } from '../../drumo/logging/logFields';

export interface FieldInfo {
  originalName: string;
  alias?: string;
  /** The alias when there is one. */
  displayName: string;
}

export interface ParsedSQL {
  fields: string[];
  fieldInfos: FieldInfo[];
  /** Positions in the text: where the columns begin, and the clause that follows them. */
  fieldsStart: number;
  keywordPosition: number;
}

const log = createScopeLogger('HQFormat.SQLEnhancer');

const HEAD = /^(MDSELECT|QVSELECT|TREE|SELECT)\s+/i;
/** Which rows, in the three ways of writing it; the columns come behind. */
const ROWS = [
  /ROW\s+(?:(?:-?\d+\s+TO\s+-?\d+|LAST\s+-?\d+\s+TO\s+LAST)\s+)?/iy,
  /HISDATE\s+LAST\s+(?:(?:-?\d+\s+)?TO\s+LAST\s+)?/iy,
  /LAST\s+-?\d+\s+TO\s+(?:LAST|\d+)\s+/iy,
];
const CLAUSE = /\s(ZCODES|ZSECTORS|ZCODE|FROM|FIXED|WHERE|LATENCY|OPTION)\b/i;
const ALIAS = /^(.*?)\s+AS\s+(.*)$/is;

/** Finds and rewrites the column list of a statement; everything else passes through untouched. */
export const SQLEnhancer = {
  parseSQL(sql: string): ParsedSQL | undefined {
    const fail = (reason: string) => void log.warn('parse sql failed', { reason, ...sqlLogFields(sql) });
    const head = HEAD.exec(sql);
    if (!head) return fail('unknownQueryType');
    const fieldsStart = afterRows(sql, head[0].length);
    const rest = sql.slice(fieldsStart);
    const clause = CLAUSE.exec(rest);
    if (!clause) return fail('fieldsEndNotFound');
    const list = rest.slice(0, clause.index).trim();
    if (!list) return fail('emptyFields');
    const fieldInfos = list
      .split(',')
      .map((field) => field.trim())
      .filter(Boolean)
      .map(readField);
    return {
      fields: fieldInfos.map(({ displayName }) => displayName),
      fieldInfos,
      fieldsStart,
      keywordPosition: fieldsStart + clause.index + 1,
    };
  },

  /** The statement with further columns, each of which is added only once. */
  rebuildSQL(sql: string, { fieldInfos, fieldsStart, keywordPosition }: ParsedSQL, extra: string[]): string {
    const known = fieldInfos.map(({ displayName }) => displayName.toLowerCase());
    const columns = [
      ...fieldInfos.map(({ originalName, alias }) => (alias ? `${originalName} AS ${alias}` : originalName)),
      ...extra.filter((name) => !known.includes(name.toLowerCase())),
    ];
    return `${sql.slice(0, fieldsStart)}${columns.join(', ').toLowerCase()} ${sql.slice(keywordPosition)}`;
  },
};

/** Whether a statement's columns are others than those whose needs are known. */
export function shouldUpdateDependencies(sql: string, known: string[] = []) {
  const newFields = SQLEnhancer.parseSQL(sql)?.fields;
  if (!newFields) {
    log.warn('dependency update sql parse failed', sqlLogFields(sql));
    return { success: false, needUpdate: false, newFields: [] };
  }
  const names = known.map((name) => name.toLowerCase());
  const isNew = (name: string) => !names.includes(name.toLowerCase());
  return {
    success: true,
    needUpdate: names.length === 0 || names.length !== newFields.length || newFields.some(isNew),
    newFields,
  };
}

function afterRows(sql: string, start: number): number {
  for (const rows of ROWS) {
    rows.lastIndex = start;
    if (rows.test(sql)) return rows.lastIndex;
  }
  return start;
}

function readField(field: string): FieldInfo {
  const [, originalName, alias] = ALIAS.exec(field) ?? [];
  return alias ? { originalName, alias, displayName: alias } : { originalName: field, displayName: field };
}
