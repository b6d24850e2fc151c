import { Navigate, useLocation, useParams } from 'react-router';
import { useStepBack } from '~/app/host/navigation/useStepBack';
import { HeaderPage } from '~/ui/header/HeaderPage';
import { getMenuItem } from './menuRegistry';

const IDS: Partial<Record<string, string>> = { collaboration: '230', files: '231' };

/** Where the phone's menu leads for features that have an address of their own by now, or none yet. */
export function MenuPlaceholderPage() {
  const { section = '' } = useParams();
  const { search, state } = useLocation();
  const stepBack = useStepBack();
  if (section === 'tasks')
    return <Navigate replace to={{ pathname: '/scheduledTasks', search }} state={state} />;
  if (section === 'market-tools') return <Navigate replace to="/tools-market" />;
  return (
    <HeaderPage
      title={getMenuItem(IDS[section] ?? '')?.title ?? ''}
      onBack={stepBack}
      backgroundColor="var(--orvex-surface)"
      nativeMode="title"
    >
      {null}
    </HeaderPage>
  );
}
