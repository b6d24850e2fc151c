import { useCallback } from 'react';
import { useNavigate } from 'react-router';
import { leaveIndependentPage } from './pageNavigation';

/**
 * What a back button does: one step back. On the first screen of a page that the host has opened on its own there is
 * none in the page's history, so the page closes.
 */
export function useStepBack(): () => void {
  const navigate = useNavigate();
  return useCallback(() => {
    if (!leaveIndependentPage()) void navigate(-1);
  }, [navigate]);
}
