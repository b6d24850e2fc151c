import { recordOf, textOf } from '~/app/base/records/read';
import { ServiceError } from './callService';
import { isSessionError } from './sessionRecovery';

/**
 * What a service itself says to the user who asked for something that can't be; "" when it says nothing. What fails for
 * reasons of its own, or of the session, has texts that aren't for users.
 */
export function refusalWords(error: unknown): string {
  if (!(error instanceof ServiceError) || error.code === 'unreadable' || isSessionError(error)) return '';
  return (error.status ?? 0) < 500 ? textOf(recordOf(error.reply).message) : '';
}
