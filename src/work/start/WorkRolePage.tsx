import { useEffect, useEffectEvent, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useLocation, useNavigate } from 'react-router';
import { nativeGoBack } from '~/app/host/navigation/pageNavigation';
import { useStepBack } from '~/app/host/navigation/useStepBack';
import { Button } from '~/ui/controls/Button';
import { StatusPanel } from '~/ui/StatusPanel';
import { useBusyAction } from '~/ui/useBusyAction';
import { readWorkRole, storeWorkRole, type WorkRole } from '../data/records/workRoles';
import { useAsyncResource } from '../data/requests/useAsyncResource';
import { workApi } from '../data/requests/workApi';
import { errorText } from '../frame/errorText';
import { WorkHeader } from '../frame/WorkHeader';
import { WorkStateGate } from '../frame/WorkStateGate';
import { RoleDialog } from './RoleDialog';
import { roleStepOf } from './workGate';

interface WorkRolePageProps {
  userId: string;
  /** The user may enter. */
  onReady: () => void;
}

/** Asks a new user what kind of work he does, and leads whoever hasn't seen it to the guide. */
export function WorkRolePage({ userId, onReady }: WorkRolePageProps) {
  const { t } = useTranslation();
  const { pathname, search } = useLocation();
  const navigate = useNavigate();
  const stepBack = useStepBack();
  const [role, setRole] = useState(() => readWorkRole(userId));
  const tutorial = useAsyncResource(workApi.tutorial, [userId]);
  const [error, setError] = useState('');
  const { busyId, run } = useBusyAction();
  const isGuided = tutorial.data ? tutorial.data.completed === true : undefined;
  const step = roleStepOf({ pathname, role, isGuided, hasFailed: !!tutorial.error });

  const goOn = useEffectEvent((next: typeof step) => {
    if (next === 'enter') onReady();
    if (next === 'guide') void navigate('/work/guide', { replace: true });
  });
  useEffect(() => goOn(step), [step]);

  const choose = (chosen: WorkRole) => {
    storeWorkRole(userId, chosen);
    setRole(chosen);
    if (pathname !== '/work') onReady();
  };
  const skip = () => {
    setError('');
    void run('skip', workApi.completeTutorial, {
      onSuccess: () => tutorial.refresh(),
      onError: (failure) => setError(errorText(failure)),
    });
  };
  const isShortcut = new URLSearchParams(search).get('orvexMenuShortcut') === '1';
  const back = () => {
    if (!(pathname === '/work' && isShortcut && nativeGoBack())) stepBack();
  };
  const goBack = pathname !== '/work' || isShortcut ? back : undefined;

  if (step === 'enter' || step === 'guide') return null;
  if (step === 'unknown') {
    return (
      <div className="orvex-work">
        <WorkHeader title="Work" back={goBack} />
        <StatusPanel
          title={t('work.tutorialStateUnknown')}
          actions={[
            { label: t('work.retry'), onClick: () => void tutorial.refresh() },
            { label: t('work.continueProjects'), onClick: onReady, primary: true },
          ]}
        />
      </div>
    );
  }
  return (
    <div className="orvex-work orvex-work-entry">
      <WorkHeader title={t('work.rolePageTitle')} back={goBack} />
      <WorkStateGate state={tutorial}>
        {step === 'choose' ? (
          <RoleDialog onChoose={choose} />
        ) : (
          <StatusPanel
            title={t('work.startWithWork')}
            text={
              <>
                {t('work.currentRole', { role: t(`work.roleOption.${role}`, role ?? '') })}{' '}
                <Button isSmall onClick={() => setRole(null)}>
                  {t('work.changeRole')}
                </Button>
                <br />
                {t('work.startWorkHint')}
                {error && (
                  <span className="orvex-work-tip" role="alert">
                    {error}
                  </span>
                )}
              </>
            }
            actions={[
              {
                label: t('work.conversationCreateShort'),
                onClick: () => void navigate('/work/new/conversation'),
                primary: true,
              },
              { label: t('work.roleSkip'), onClick: skip, isDisabled: busyId !== null },
            ]}
          />
        )}
      </WorkStateGate>
    </div>
  );
}
