import { useState } from 'react';
import { isStillPresent, presentUser } from './presentUser';
import { useAccountScope } from './useAccountScope';

/** Another number for another user, but not when the phone only now names the one who has been there from the start. */
export function useUserEpoch(): number {
  const { scope } = useAccountScope();
  const [known, setKnown] = useState(() => ({ scope, user: presentUser(), epoch: scope.epoch }));
  if (known.scope === scope) return known.epoch;
  const isNamed = !known.user.name && isStillPresent(known.user);
  const next = { scope, user: presentUser(), epoch: isNamed ? known.epoch : scope.epoch };
  setKnown(next);
  return next.epoch;
}
