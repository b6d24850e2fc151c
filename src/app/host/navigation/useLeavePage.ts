import { useCallback } from 'react';
import { useNavigate } from 'react-router';
import { closeIndependentPage, nativeGoBack } from './pageNavigation';

/** Leaves from every screen of a page, unlike `useStepBack`: closes the host's page of this screen, else goes back in the host, else in the router. */
export function useLeavePage(): () => void {
  const navigate = useNavigate();
  return useCallback(() => {
    if (!closeIndependentPage() && !nativeGoBack()) void navigate(-1);
  }, [navigate]);
}
