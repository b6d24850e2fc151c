import { useState } from 'react';
import { isStillPresent, presentUser } from './presentUser';
import { useAccountScope } from './useAccountScope';

/**
 * The key of a screen whose state belongs to one user: it changes when somebody else signs in, and takes everything
 * along that is open or half written. That the phone only now names who has been there from the start is no change.
 */
export function useOwnerKey(): number {
  const { scope } = useAccountScope();
  const [owner, setOwner] = useState(() => ({ scope, user: presentUser(), key: 0 }));
  if (owner.scope === scope) return owner.key;
  const isNamed = !owner.user.name && isStillPresent(owner.user);
  const next = { scope, user: presentUser(), key: isNamed ? owner.key : owner.key + 1 };
  setOwner(next);
  return next.key;
}
