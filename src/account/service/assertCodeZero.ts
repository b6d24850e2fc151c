import { recordOf } from '~/app/base/records/read';

/** The yes of the feedback and e-mail services is the number 0 alone. */
export function assertCodeZero(data: unknown, reply: unknown): void {
  const { code, error } = recordOf(reply);
  if (code !== 0 || error || data === false) throw new Error('The service did not confirm success');
}
