import { useNavigate } from 'react-router';
import { closeIndependentPage } from '~/app/host/navigation/pageNavigation';
import { ProjectEditor } from './ProjectEditor';

/** The editor as a screen of its own. */
export function ProjectSettingsRoute({ projectId, userId }: { projectId: string; userId: string }) {
  const navigate = useNavigate();
  const leave = () => {
    if (!(window.__orvexPageBackOverride && closeIndependentPage())) void navigate(-1);
  };
  return <ProjectEditor projectId={projectId} userId={userId} onClose={leave} />;
}
