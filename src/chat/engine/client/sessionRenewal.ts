import { isA2ASessionError } from './a2aErrors';

export interface SessionRecovery {
  /** Renews the session after a session error; true when it succeeded. Without it such errors reach the caller. */
  recoverSession?: (failure: unknown) => Promise<boolean>;
  sessionErrorCodes?: readonly number[];
  maxSessionRecoveryRetries?: number;
}

const SESSION_ERROR_CODES = [10010, 10011];

/** Renews the session when that can mend the failure; true when the request is worth repeating. */
export async function renewSession(
  { recoverSession, sessionErrorCodes = SESSION_ERROR_CODES, maxSessionRecoveryRetries = 2 }: SessionRecovery,
  failure: unknown,
  renewals: number,
): Promise<boolean> {
  if (renewals >= maxSessionRecoveryRetries || !isA2ASessionError(failure, sessionErrorCodes)) return false;
  return !!(await recoverSession?.(failure));
}

export async function withSessionRenewal<Result>(
  recovery: SessionRecovery,
  attempt: () => Promise<Result>,
): Promise<Result> {
  for (let renewals = 0; ; renewals += 1) {
    try {
      return await attempt();
    } catch (error) {
      if (!(await renewSession(recovery, error, renewals))) throw error;
    }
  }
}
