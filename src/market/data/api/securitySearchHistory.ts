import { isRecord, listOf, textOf } from '~/app/base/records/read';
import { userKey } from '~/app/net/userKey';

/** What the reader opened from a search, and whose page was seen. */
export type SecurityHistoryKind = 'search' | 'browse';

export interface SecurityHistoryEntry {
  /** In capitals. */
  code: string;
  name: string;
  /** As search results name the market; "" when it isn't known. */
  securityType: string;
}

interface HistoryOf {
  kind: SecurityHistoryKind;
  /** "" when the host names nobody. */
  userId: string;
  storage?: Pick<Storage, 'getItem' | 'setItem' | 'removeItem'>;
}

const MOST: Record<SecurityHistoryKind, number> = { search: 100, browse: 10 };

const keyOf = ({ kind, userId }: HistoryOf) => userKey('orvex-security-search', kind, userId || 'anonymous');

/** Without a storage, or with one that refuses, there is simply no history. */
function attempt<Result>(act: () => Result, otherwise: Result): Result {
  try {
    return act();
  } catch {
    return otherwise;
  }
}

function clean(entries: readonly unknown[], most: number): SecurityHistoryEntry[] {
  const known = new Map<string, SecurityHistoryEntry>();
  for (const entry of entries.filter(isRecord)) {
    const code = textOf(entry.code).toUpperCase();
    if (!code || known.has(code)) continue;
    const name = textOf(entry.name) || code;
    known.set(code, { ...entry, code, name, securityType: textOf(entry.securityType) });
  }
  return [...known.values()].slice(0, most);
}

/** The latest first. */
export function readSecurityHistory(history: HistoryOf): SecurityHistoryEntry[] {
  const { storage, kind } = history;
  return attempt(() => {
    const text = (storage ?? localStorage).getItem(keyOf(history));
    return clean(listOf(JSON.parse(text ?? '[]')), MOST[kind]);
  }, []);
}

/** Puts a security first, where it also was further down, and returns what is kept. */
export function recordSecurityHistory(
  history: HistoryOf & { item: SecurityHistoryEntry },
): SecurityHistoryEntry[] {
  const { storage, kind, item } = history;
  const entries = clean([item, ...readSecurityHistory(history)], MOST[kind]);
  attempt(() => (storage ?? localStorage).setItem(keyOf(history), JSON.stringify(entries)), undefined);
  return entries;
}

export function clearSecurityHistory(history: HistoryOf): SecurityHistoryEntry[] {
  attempt(() => (history.storage ?? localStorage).removeItem(keyOf(history)), undefined);
  return [];
}
