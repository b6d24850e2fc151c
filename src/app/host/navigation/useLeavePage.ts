import { useCallback } from 'react';
import { leavePage } from './pageNavigation';
import { useStepBack } from './useStepBack';

/** Leaves the host's page from whichever of its screens; where the host has no way, one step back. */
export function useLeavePage(): () => void {
  const stepBack = useStepBack();
  return useCallback(() => {
    if (!leavePage()) stepBack();
  }, [stepBack]);
}
