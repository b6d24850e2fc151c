import { decimalsOf } from './history';
import { quoteOf } from './prices';
import { QueryError } from './queryError';
import type { Statement } from './queryParse';
import type { Relation } from './querySelect';
import { quoteColumns, type QuoteSource } from './quoteColumns';
import { findSecurity, sectorMembers, type Security } from './securities';

/** Live quotes of listed codes or of a sector's members; a code that nobody knows gives no row. */
export function quotes(statement: Statement, codesOf: (inner: Statement) => string[]): Relation<QuoteSource> {
  const wanted = securitiesOf(statement, codesOf);
  const english = inEnglish(statement);
  return {
    columns: quoteColumns,
    decimals: Math.max(2, ...wanted.map(({ security }) => decimalsOf(security))),
    rows: () => wanted.map((asked) => ({ ...asked, quote: quoteOf(asked.security), english })),
  };
}

export const inEnglish = ({ options }: Statement) => options.LANGUAGE?.toUpperCase() === 'EN';

/** Each with the code that it answers under: the one that was asked for. */
function securitiesOf(
  { codes, sector }: Statement,
  codesOf: (inner: Statement) => string[],
): { code: string; security: Security }[] {
  if (sector !== undefined)
    return sectorMembers(sector).map((security) => ({ code: security.code, security }));
  if (!codes) throw new QueryError('quotes need codes or a sector');
  return (Array.isArray(codes) ? codes : codesOf(codes)).flatMap((code) => {
    const security = findSecurity(code);
    return security ? { code, security } : [];
  });
}
