import { useEffect } from 'react';
import { useNavigate } from 'react-router';
import { isIndependentPage } from '~/app/host/navigation/pageNavigation';
import { useLeavePage } from '~/app/host/navigation/useLeavePage';
import { useStepBack } from '~/app/host/navigation/useStepBack';
import { useOwnerKey } from '~/app/net/useOwnerKey';
import { openRemakeChat } from '~/chat/session/openRemakeChat';
import { RecommendedTaskForm } from './RecommendedTaskForm';

/** The form as a page: in the application, or one that the host has opened on its own. */
export function CreateTaskPage() {
  const navigate = useNavigate();
  const closePage = useLeavePage();
  const stepBack = useStepBack('/scheduledTasks');
  const owner = useOwnerKey();
  useEffect(() => {
    if (!owner) return;
    // Somebody else has signed in. What lies behind may be the former user's, too.
    if (isIndependentPage()) closePage();
    else void navigate('/scheduledTasks', { replace: true });
  }, [owner, closePage, navigate]);
  return (
    <RecommendedTaskForm
      key={owner}
      onClose={stepBack}
      onAskOrvex={(prompt) => openRemakeChat({ prompt, navigate: (path) => void navigate(path) })}
    />
  );
}
