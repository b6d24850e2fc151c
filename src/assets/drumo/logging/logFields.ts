import { isDiagnostic } from './logPolicy';

/** Names a query by its hash; the text itself only when asked for, or in diagnostic mode. */
export function sqlLogFields(sql: string, includeSql = isDiagnostic()): { sqlHash: string; sql?: string } {
  const sqlHash = fnv1aHex(sql);
  return includeSql ? { sqlHash, sql } : { sqlHash };
}

/** 32-bit FNV-1a over the UTF-16 code units. */
function fnv1aHex(text: string): string {
  let hash = 0x811c9dc5;
  for (let index = 0; index < text.length; index++) {
    hash = Math.imul(hash ^ text.charCodeAt(index), 0x01000193);
  }
  return (hash >>> 0).toString(16).padStart(8, '0');
}

/** As much of a session key as a record may hold. */
export const sessionKeyTrace = (key: string | undefined) => (key ?? '').slice(0, 4);

/**
 * Cuts the query off every address in the text, but leaves the position that a stack trace puts behind it.
 * The address of a worker's script can carry the upload token.
 */
export function withoutQuery(text: string): string {
  return text.replace(/\?\S*?(?=(?::\d+:\d+)?\)?(?:\s|$))/g, '');
}
