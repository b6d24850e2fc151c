import type { DataRequestOptions, QueryResult, QuoteRow } from '~/assets/webdataclient/HalvoWebDataClient';
import { requireDataRuntime } from './dataClientBridge';

const QUERY_TIMEOUT_MS = 15_000;

/** The gateway has read the statement and doesn't answer it: asking again would change nothing. */
export class RefusedStatement extends Error {}

/** The error of a result that isn't good, else null. */
export function resultError({ status, error }: QueryResult, action: 'query' | 'subscribe'): Error | null {
  if (status === requireDataRuntime().WebDataClient.CallbackStatus.SUCCESS) return null;
  return new RefusedStatement(error?.message?.trim() || `${action} status=${status}`);
}

export const rowsOf = ({ data }: Pick<QueryResult, 'data'>): QuoteRow[] =>
  Array.isArray(data?.content) ? data.content : [];

/** Fails with `text` where an answer stays away. */
export async function inTime<Answer>(
  answer: Promise<Answer>,
  text: string,
  limit = QUERY_TIMEOUT_MS,
): Promise<Answer> {
  let timer = 0;
  const silence = new Promise<never>((_, reject) => {
    timer = window.setTimeout(() => reject(new Error(text)), limit);
  });
  try {
    return await Promise.race([answer, silence]);
  } finally {
    clearTimeout(timer);
  }
}

/**
 * Runs a statement once, for a table of formatted cells unless `options` say otherwise. The data session has to stand;
 * `timeoutText` is what a query without an answer fails with.
 */
export async function queryTable(
  statement: string,
  options: DataRequestOptions,
  timeoutText: string,
): Promise<QueryResult> {
  const { QueryRequestV2, WebDataClient } = requireDataRuntime();
  const { timeout = QUERY_TIMEOUT_MS } = options;
  const request = new QueryRequestV2({
    hqEnable: true,
    formatType: WebDataClient.FormatType.LIST,
    ...options,
    timeout,
  });
  const answer = new Promise<QueryResult>((resolve, reject) => {
    request.onData((result) => {
      const error = resultError(result, 'query');
      if (error) reject(error);
      else resolve(result);
    });
    request.query(statement).catch(reject);
  });
  try {
    return await inTime(answer, timeoutText, timeout);
  } finally {
    request.destroy().catch(() => {});
  }
}
