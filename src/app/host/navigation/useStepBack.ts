import { useCallback } from 'react';
import { useNavigate } from 'react-router';
import { isFirstScreen, leavePage } from './pageNavigation';

/**
 * What a back button does: one step back. Before the page's first screen there is none, so the host closes the page or
 * goes back itself; without a host the reader gets to `start`.
 */
export function useStepBack(start = '/'): () => void {
  const navigate = useNavigate();
  return useCallback(() => {
    if (!isFirstScreen()) void navigate(-1);
    else if (!leavePage()) void navigate(start, { replace: true });
  }, [navigate, start]);
}
