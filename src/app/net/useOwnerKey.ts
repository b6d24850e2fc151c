import { useState } from 'react';
import { useAccountScope } from './useAccountScope';

/**
 * The key of a screen whose state belongs to one user: it changes when somebody else signs in, and takes everything
 * along that is open or half written. 0 is whoever has opened the screen.
 */
export function useOwnerKey(): number {
  const { epoch } = useAccountScope().scope;
  const [first] = useState(epoch);
  return epoch - first;
}
