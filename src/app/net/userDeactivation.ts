import { getAccountScope } from './accountScope';
import { assertWriteConfirmed } from './assertWriteConfirmed';
import { requestGet, requestOther, ResponseError } from './requestLayer';
import { isSessionError } from './sessionRecovery';
import { userKey } from './userKey';
import { withTimeLimit } from './withTimeLimit';

/** Whose deactivation an answer is about. */
export interface DeactivationScope {
  readonly identity: string;
  /** Grows with every reset, so that answers asked for before it no longer count. */
  readonly generation: number;
}

export interface DeactivationStatusRecord {
  isDeactivated: boolean;
  /** As the service sent it. */
  deactivatedAt: unknown;
  /** Milliseconds since the epoch; 0 when unknown. */
  fetchedAt: number;
}

const STORAGE_KEY = 'orvex_user_deactivation_status';
const STATUS_URL = '/api/v1/user/deactivation/status';
const FRESH_FOR_MS = 6 * 60 * 60 * 1000;
/** The chat waits for the answer, and must not wait for a service that hangs. */
const ANSWER_LIMIT_MS = 8000;

let generation = 0;
let requestCount = 0;
let shared: { scope: DeactivationScope; status: Promise<DeactivationStatusRecord | null> } | undefined;

const keyOf = (identity: string) => userKey(STORAGE_KEY, identity);

export const currentDeactivationScope = (): DeactivationScope =>
  Object.freeze({ identity: getAccountScope().identity, generation });

export function isDeactivationScopeCurrent(scope: DeactivationScope | null | undefined): boolean {
  return scope?.generation === generation && scope.identity === getAccountScope().identity;
}

function normalize(value: unknown): DeactivationStatusRecord | null {
  const { isDeactivated, deactivatedAt = null, fetchedAt } = Object(value) as Record<string, unknown>;
  if (typeof isDeactivated !== 'boolean') return null;
  return { isDeactivated, deactivatedAt, fetchedAt: typeof fetchedAt === 'number' ? fetchedAt : 0 };
}

/** What was last known of a user, the signed-in one by default, on this device. */
export function readDeactivationStatus({
  allowStale = true,
  scope = currentDeactivationScope(),
} = {}): DeactivationStatusRecord | null {
  const { identity } = scope;
  if (identity === 'anonymous') return null;
  try {
    const record = normalize(JSON.parse(localStorage.getItem(keyOf(identity)) ?? 'null'));
    const isFresh = record !== null && Math.abs(Date.now() - record.fetchedAt) < FRESH_FOR_MS;
    return allowStale || isFresh ? record : null;
  } catch {
    return null;
  }
}

export function writeDeactivationStatus(
  value: Pick<DeactivationStatusRecord, 'isDeactivated' | 'deactivatedAt'>,
  { identity } = currentDeactivationScope(),
): DeactivationStatusRecord | null {
  const record = normalize({ ...value, fetchedAt: Date.now() });
  try {
    // Earlier versions kept one record for all users.
    localStorage.removeItem(STORAGE_KEY);
    if (record && identity !== 'anonymous') localStorage.setItem(keyOf(identity), JSON.stringify(record));
  } catch {
    // The next start asks the service again.
  }
  return record;
}

export async function fetchDeactivationStatus({
  retryOnSessionError = true,
  scope = currentDeactivationScope(),
} = {}): Promise<DeactivationStatusRecord | null> {
  requestCount += 1;
  const request = requestCount;
  const reply = assertWriteConfirmed(
    await withTimeLimit(
      (signal) =>
        requestGet<{ data?: unknown }>({
          url: STATUS_URL,
          useGlobalController: false,
          retryOnSessionError,
          signal,
        }),
      ANSWER_LIMIT_MS,
    ),
  );
  const status = normalize(reply.data);
  if (!status) throw new Error('Invalid deactivation status');
  if (!isDeactivationScopeCurrent(scope)) throw new Error('Deactivation identity changed');
  if (request !== requestCount) throw new Error('Deactivation status request superseded');
  return writeDeactivationStatus(status, scope);
}

/** One request for each user and page load, whatever became of it; only an expired session is no answer. */
export function fetchDeactivationStatusShared(
  scope = currentDeactivationScope(),
): Promise<DeactivationStatusRecord | null> {
  if (shared?.scope.identity !== scope.identity || shared.scope.generation !== scope.generation) {
    const asked = { scope, status: fetchDeactivationStatus({ retryOnSessionError: false, scope }) };
    shared = asked;
    asked.status.catch((error: unknown) => {
      if (shared === asked && isSessionError(error)) shared = undefined;
    });
  }
  return shared.status;
}

interface DeactivationReply {
  code?: number | string;
  message?: string;
  success?: boolean;
  data?: { success?: boolean; deactivatedAt?: unknown };
}

function reasonOfFailure(error: unknown): string {
  const body = error instanceof ResponseError ? (Object(error.responseData) as { message?: unknown }) : {};
  const own = error instanceof Error ? error.message : '';
  return String(body.message || own || 'Failed to deactivate account');
}

/** Cancels the account at the service. The caller stores the result and signs the user out. */
export async function deactivateAccount(reason?: string, signal?: AbortSignal) {
  if (reason !== undefined && typeof reason !== 'string') throw new TypeError('Invalid deactivation reason');
  const scope = currentDeactivationScope();
  try {
    const reply = assertWriteConfirmed(
      await requestOther<DeactivationReply>({
        url: '/api/v1/user/deactivation',
        method: 'POST',
        params: reason === undefined ? {} : { reason },
        signal,
        retryOnSessionError: false,
        includeErrorBody: true,
      }),
    );
    if (reply.data?.success !== true) throw new Error('Deactivation was not confirmed');
    if (!isDeactivationScopeCurrent(scope)) throw new Error('Deactivation identity changed');
    const { code = 0, message = 'success', success = true, data } = reply;
    return {
      code,
      message,
      success,
      data: { success: true, deactivatedAt: data.deactivatedAt ?? null },
      raw: reply,
    };
  } catch (error) {
    throw new Error(reasonOfFailure(error), { cause: error });
  }
}

/** Forgets the signed-in user's status; answers still under way no longer count. */
export function resetDeactivationState(): void {
  generation += 1;
  try {
    localStorage.removeItem(STORAGE_KEY);
    localStorage.removeItem(keyOf(currentDeactivationScope().identity));
  } catch {
    // Nothing is stored then.
  }
}
