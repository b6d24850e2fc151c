import { useNavigate } from 'react-router';
import { isIndependentPage } from '~/app/host/navigation/pageNavigation';
import { useLeavePage } from '~/app/host/navigation/useLeavePage';
import { useAccountScopeGuard } from '~/app/net/useAccountScope';
import { openRemakeChat } from '~/chat/session/openRemakeChat';
import { RecommendedTaskForm } from './RecommendedTaskForm';

/** The form as a page: in the application, or one that the host has opened on its own. */
export function CreateTaskPage() {
  const navigate = useNavigate();
  const closePage = useLeavePage();
  const leave = () => (isIndependentPage() ? closePage() : void navigate(-1));
  const { revision } = useAccountScopeGuard(leave);
  return (
    <RecommendedTaskForm
      key={revision}
      onClose={leave}
      onAskOrvex={(prompt) => openRemakeChat({ prompt, navigate: (path) => void navigate(path) })}
    />
  );
}
