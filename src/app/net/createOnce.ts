import { getAccountScope } from './accountScope';
import { joinRunning } from './joinRunning';
import { runAccountScopedRequest } from './runAccountScopedRequest';

/** What was to be made, and for whom, when a try failed. */
const uncertain = new Set<string>();

/**
 * Makes what must not be there twice. Of a failed try perhaps only the answer was lost: whoever wants the same again, by
 * `wish`, gets what `find` finds of it. That has to be as good as a new one, however old it is.
 */
export function createOnce<Made>(
  wish: readonly unknown[],
  find: () => Promise<Made | undefined>,
  create: () => Promise<Made>,
): Promise<Made> {
  const key = JSON.stringify([getAccountScope().identity, ...wish]);
  return joinRunning(wish, async () => {
    const found = uncertain.has(key) ? await runAccountScopedRequest(find) : undefined;
    uncertain.add(key);
    const made = found ?? (await create());
    uncertain.delete(key);
    return made;
  });
}
