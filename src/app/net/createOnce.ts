import { listOf } from '~/app/base/records/read';
import { joinRunning } from './joinRunning';
import { recordOnDevice } from './recordOnDevice';
import { runAccountScopedRequest } from './runAccountScopedRequest';

const MOST = 50;

/** What was to be made when a try failed, or when the phone closed the page on its way. */
const uncertain = recordOnDevice<string[]>({
  place: 'orvex_uncertain_wishes',
  read: (stored) => listOf(stored).map(String),
  atOnce: true,
});

/**
 * Makes what must not be there twice. Of a failed try perhaps only the answer was lost: whoever wants the same again, by
 * `wish`, gets what `find` finds of it. That has to be as good as a new one, however old it is.
 */
export function createOnce<Made>(
  wish: readonly unknown[],
  find: () => Promise<Made | undefined>,
  create: () => Promise<Made>,
): Promise<Made> {
  const key = JSON.stringify(wish);
  const others = () => (uncertain.peek() ?? []).filter((other) => other !== key);
  return joinRunning(wish, async () => {
    const found = uncertain.peek()?.includes(key) ? await runAccountScopedRequest(find) : undefined;
    uncertain.set([...others().slice(1 - MOST), key]);
    const made = found ?? (await create());
    uncertain.set(others());
    return made;
  });
}
