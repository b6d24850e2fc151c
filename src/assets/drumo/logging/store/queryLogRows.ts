/*
 * Reads log rows from IndexedDB, filters them by a selector and sorts them by time. The index
 * narrows the read only when exactly one run is asked for; otherwise all indexed rows are loaded
 * and checked in memory. The query and the normalized selector count recent records by the same
 * rule, so an export states the limit that was applied.
 */
import type { LogRow, LogTables } from './LogDatabase';

/** Which records are wanted. An empty list asks for all. */
export interface LogSelector {
  logRunIds?: string[];
  /** Milliseconds, both included. */
  from?: number;
  to?: number;
  logLevels?: string[];
  logApps?: string[];
  logRuntimes?: string[];
  logOwnerships?: string[];
  logScopes?: string[];
  logRequestIds?: string[];
  logSubIds?: (string | number)[];
  logSqlHashes?: string[];
  /** Only the last ones of what is found. */
  recentLogRecords?: number;
  /** Says in an export what it was made for. */
  mode?: string;
}

const LISTS = [
  ['logLevels', 'level'],
  ['logApps', 'app'],
  ['logRuntimes', 'runtime'],
  ['logOwnerships', 'ownership'],
  ['logScopes', 'scope'],
  ['logRequestIds', 'requestId'],
  ['logSubIds', 'subId'],
  ['logSqlHashes', 'sqlHash'],
] as const;

/** In order of time. */
export async function queryLogRows(
  records: LogTables<'readonly'>['records'],
  selector: LogSelector,
): Promise<LogRow[]> {
  const { logRunIds = [], from = -Infinity, to = Infinity } = selector;
  const [logRunId] = logRunIds;
  const isOneRun = logRunIds.length === 1;
  // Infinity is a valid IndexedDB key, so an open end needs no range of its own.
  const found = isOneRun
    ? await records.index('[logRunId+time]').getAll(IDBKeyRange.bound([logRunId, from], [logRunId, to]))
    : await records.index('seq').getAll();
  // A row has to pass every filter, but any one value of a list will do. Values are compared as
  // text, so a `subId` of 7 matches '7'.
  const filters = LISTS.flatMap(([list, member]) => {
    const wanted = selector[list]?.map(String) ?? [];
    return wanted.length > 0 ? [{ member, wanted: new Set(wanted) }] : [];
  });
  const rows = found.filter(
    (row) =>
      (isOneRun || logRunIds.length === 0 || logRunIds.includes(row.logRunId)) &&
      row.time >= from &&
      row.time <= to &&
      filters.every(({ member, wanted }) => row[member] !== undefined && wanted.has(String(row[member]))),
  );
  // Rows of the same millisecond fall back to `seq`, then to the key, so the order doesn't depend
  // on how they were read.
  rows.sort((a, b) => a.time - b.time || a.seq - b.seq || (a.recordKey < b.recordKey ? -1 : 1));
  const recent = recentCount(selector);
  // Has to follow the sorting: of five rows, a count of 2 keeps the two latest.
  return recent === undefined ? rows : rows.slice(-recent);
}

/** A selector without what says nothing. */
export function normalSelector(selector: LogSelector): LogSelector {
  const { from, to, mode } = selector;
  const lists = (['logRunIds', ...LISTS.map(([list]) => list)] as const).filter(
    (list) => (selector[list]?.length ?? 0) > 0,
  );
  const recentLogRecords = recentCount(selector);
  return {
    ...Object.fromEntries(lists.map((list) => [list, [...selector[list]!]])),
    ...(typeof from === 'number' && { from }),
    ...(typeof to === 'number' && { to }),
    ...(recentLogRecords !== undefined && { recentLogRecords }),
    ...(mode !== undefined && { mode }),
  };
}

/**
 * 2.7 gives 2; 0, 0.5, negative numbers and NaN mean no limit.
 */
function recentCount({ recentLogRecords = 0 }: LogSelector): number | undefined {
  const count = Math.floor(recentLogRecords);
  return count > 0 ? count : undefined;
}
