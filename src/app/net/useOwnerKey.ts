import { useState } from 'react';
import { useAccountScope } from './useAccountScope';

/**
 * The key of a screen whose state belongs to one user: it changes when somebody else signs in, and takes everything
 * along that is open or half written. Hosts may tell who the user is only a while after the start; that is no change.
 */
export function useOwnerKey(): number {
  const { scope } = useAccountScope();
  const [owner, setOwner] = useState({ scope, key: 0 });
  if (owner.scope !== scope)
    setOwner({ scope, key: owner.scope.identity === 'anonymous' ? owner.key : owner.key + 1 });
  return owner.key;
}
