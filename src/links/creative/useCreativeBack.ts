import { useNavigate, useSearchParams } from 'react-router';
import { closeIndependentPage, isFirstScreen, isIndependentPage } from '~/app/host/navigation/pageNavigation';
import { useStepBack } from '~/app/host/navigation/useStepBack';

/** Leads back to where the creative was opened; whoever came by its address alone gets to the list that it stands in. */
export function useCreativeBack(): () => void {
  const navigate = useNavigate();
  const stepBack = useStepBack();
  const [query] = useSearchParams();
  return () => {
    if (!isIndependentPage()) {
      if (window.__orvexPageBackOverride && closeIndependentPage()) return;
      const hasCaller = ['conversation', 'client'].includes(query.get('from') ?? '');
      if (isFirstScreen() && !hasCaller) {
        void navigate(query.get('source') === 'shares' ? '/link?tab=shares' : '/link', { replace: true });
        return;
      }
    }
    stepBack();
  };
}
