/** A data service named by a statement of its own: the last one counts, since payloads before it are only quoted. */
const NAMED_SERVICE = /\bSVC_NAME\s*=\s*'([^']+)'/gi;
const LATENCY = /\bLATENCY\s*\(\s*\d+\s*MS\s*\)/i;

/**
 * The service that answers a statement; '' when none does. It doubles as the name of the sequence channel, which the
 * gateway knows in lower case only.
 */
export function serviceOf(statement: string): string {
  const keyword = /^\s*(\w+)\s/.exec(statement)?.[1]?.toUpperCase();
  if (keyword === 'QVSELECT') return 'hq.quoteview';
  if (keyword === 'MDSELECT') return 'hq.marketdata';
  if (keyword !== 'SELECT') return '';
  const named = Array.from(statement.matchAll(NAMED_SERVICE)).pop()?.[1];
  return (named ?? /\bFROM\s+(\w+)\.\w+/i.exec(statement)?.[1] ?? '').toLowerCase();
}

/** Only a statement that names its interval can be pushed. */
export function hasInterval(statement: string): boolean {
  return LATENCY.test(statement);
}
