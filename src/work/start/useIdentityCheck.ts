import { useCallback, useEffect, useEffectEvent, useRef, useState } from 'react';
import { watchAccount } from '~/app/net/accountScope';
import { resolveSessionId } from '~/app/net/resolveSessionId';
import { translate } from '~/i18n/translate';
import { workApi } from '../data/requests/workApi';
import { currentWorkIdentity } from '../data/requests/workIdentity';
import { WorkApiError } from '../data/requests/workRequest';
import { errorText } from '../frame/errorText';

const LOOK_MS = 3000;
const PROFILE_EVENT = 'orvex-user-profile-updated';

type Check = { status: 'settled' } | { status: 'checking' } | { status: 'failed'; error: string };

const isRefused = (error: unknown) => error instanceof WorkApiError && [401, 403].includes(error.status);

/**
 * Asks who the user is whenever the session is another one. Until that is known nothing of the user before may be seen.
 * `onOther` is called when it is somebody else, or nobody.
 */
export function useIdentityCheck(userId: string | undefined, onOther: () => void) {
  const [check, setCheck] = useState<Check>({ status: 'settled' });
  const isRunning = useRef(false);

  const run = useEffectEvent(async () => {
    // While the user is being read anyway there is nobody to compare with.
    if (isRunning.current || !userId) return;
    const { signal } = currentWorkIdentity();
    isRunning.current = true;
    setCheck({ status: 'checking' });
    let isOther = false;
    let next: Check;
    let session: string;
    do {
      session = resolveSessionId();
      next = { status: 'settled' };
      try {
        isOther = (await workApi.me()).user_id !== userId;
      } catch (error) {
        isOther = isRefused(error);
        if (isOther) break;
        next = { status: 'failed', error: errorText(error, translate('work.identityCheckFailed')) };
      }
      // An answer for a session that is over by now says nothing about the present one.
    } while (!signal.aborted && resolveSessionId() !== session);
    isRunning.current = false;
    if (signal.aborted) next = { status: 'settled' };
    else if (isOther) onOther();
    setCheck(next);
  });

  useEffect(() => {
    const check = () => void run();
    // With another account everything here begins anew, and asks by itself.
    const unwatch = watchAccount((change) => change === 'session' && check(), { everyMs: LOOK_MS });
    window.addEventListener(PROFILE_EVENT, check);
    return () => {
      unwatch();
      window.removeEventListener(PROFILE_EVENT, check);
    };
  }, []);

  /** Also while nothing has changed since the last try. */
  const retry = useCallback(() => window.dispatchEvent(new Event(PROFILE_EVENT)), []);
  return { check, retry };
}
