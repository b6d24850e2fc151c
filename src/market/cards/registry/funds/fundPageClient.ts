import { type Fields, isRecord, textOf } from '~/app/base/records/read';
import { fundPageBrowserOrigin } from '~/app/base/settings';
import { requestOther } from '~/app/net/requestLayer';
import { resolveSessionId } from '~/app/net/resolveSessionId';
import { withSessionRetry } from '~/app/net/sessionRecovery';

// What a fund has earned, holds and costs comes from a service of its own.

const BASE = '/zfgft/jfire/rest/fund-page';

/** The host has the service on the page's own origin. */
const isInHost = typeof window !== 'undefined' && Boolean(window.zlobject);

interface FundQuestion {
  path: string;
  fundCode: string;
  /** For answers that have words in them. */
  lan?: string;
  signal: AbortSignal;
}

export const postFundPage = (question: FundQuestion): Promise<unknown> =>
  withSessionRetry(() => post(question), { source: question.path });

function post({ path, fundCode, lan, signal }: FundQuestion): Promise<unknown> {
  const sessionId = resolveSessionId();
  if (!sessionId) return Promise.reject(new Error('FUND_SESSION_MISSING'));
  return requestOther({
    url: `${isInHost ? '' : fundPageBrowserOrigin}${BASE}${path}`,
    method: 'POST',
    params: { fundCode, ...(lan && { lan }) },
    headers: {
      Authorization: sessionId,
      'x-request-source': 'qarn-app',
      ...(sessionId.length >= 8 && { 'X-Csrf': sessionId.slice(0, 8) }),
    },
    includeErrorBody: true,
    signal,
  });
}

function messageBodyOf(reply: unknown): unknown {
  if (!isRecord(reply) || textOf(reply.resultCode) !== '200') throw new Error('FUND_UPSTREAM_ERROR');
  return reply.messageBody;
}

export function fundDetailOf(reply: unknown): Fields {
  const body = messageBodyOf(reply);
  if (!isRecord(body)) throw new Error('FUND_RESPONSE_INVALID');
  return body;
}

export function fundListOf(reply: unknown): unknown[] {
  const body = messageBodyOf(reply);
  if (!Array.isArray(body)) throw new Error('FUND_RESPONSE_INVALID');
  return body;
}
