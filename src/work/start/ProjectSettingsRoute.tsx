import { useTranslation } from 'react-i18next';
import { closeIndependentPage } from '~/app/host/navigation/pageNavigation';
import { useStepBack } from '~/app/host/navigation/useStepBack';
import { useRouteAppHeader } from '~/ui/header/useRouteAppHeader';
import { ProjectEditor } from './ProjectEditor';

/** The editor as a screen of its own. */
export function ProjectSettingsRoute({ projectId, userId }: { projectId: string; userId: string }) {
  const { t } = useTranslation();
  const stepBack = useStepBack();
  const leave = () => {
    if (!(window.__orvexPageBackOverride && closeIndependentPage())) stepBack();
  };
  useRouteAppHeader({ title: t('work.editProjectTitle'), onBack: leave });
  return <ProjectEditor projectId={projectId} userId={userId} onClose={leave} />;
}
