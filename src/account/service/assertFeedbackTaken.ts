import { recordOf } from '~/app/base/records/read';

/** The feedback service's yes is the number 0 alone. */
export function assertFeedbackTaken(data: unknown, reply: unknown): void {
  const { code, error } = recordOf(reply);
  if (code !== 0 || error || data === false) throw new Error('Invalid feedback response');
}
