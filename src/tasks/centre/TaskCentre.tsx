import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useLocation, useNavigate } from 'react-router';
import { nativeGoBack } from '~/app/host/navigation/pageNavigation';
import { useOpenPage } from '~/app/host/navigation/useOpenPage';
import { useStepBack } from '~/app/host/navigation/useStepBack';
import { setPageTitle } from '~/app/host/page/setPageTitle';
import { openRemakeChat } from '~/chat/session/openRemakeChat';
import { useRouteAppHeader } from '~/ui/header/useRouteAppHeader';
import { lazyComponent } from '~/ui/lazyComponent';
import { LazyPart } from '~/ui/load/LazyPart';
import { Placeholder } from '~/ui/load/Placeholder';
import { useLoad } from '~/ui/load/useLoad';
import { useReturn } from '~/ui/useReturn';
import type { RecommendedTaskPreset } from '../create/RecommendedTaskForm';
import { listAlertTasks } from '../data/scheduledTaskApi';
import { toAlertTaskView } from '../data/toAlertTaskView';
import { AlertTaskCard } from './AlertTaskCard';
import { readArrival, type SkillPreset, type TaskCentreSection } from './readArrival';
import { ScheduledTaskCard } from './ScheduledTaskCard';
import './TaskCentre.css';
import { SECTION_TITLES, TaskCentreHeader } from './TaskCentreHeader';
import { TaskList } from './TaskList';
import { useScheduledTasks } from './useScheduledTasks';
import { useUnreadCounts } from './useUnreadCounts';

// The list stands there before any of them is asked for.
const CreateTaskLayer = lazyComponent(() =>
  import('../create/CreateTaskLayer').then((m) => m.CreateTaskLayer),
);
const TaskWizard = lazyComponent(() => import('../wizard/TaskWizard').then((m) => m.TaskWizard));
const NotifyPage = lazyComponent(() => import('../notifications/NotifyPage').then((m) => m.NotifyPage));

declare global {
  interface Window {
    /** Set by hosts that leave the title bar of the task screens to the page. */
    __orvexTasksWebHeader?: boolean;
  }
}

/** What lies over the lists. */
type Opened = { what: 'form'; preset?: RecommendedTaskPreset } | { what: 'wizard'; preset?: SkillPreset };

/** Everything that Orvex does by itself for the user, and what came of it. */
export function TaskCentre() {
  const { t } = useTranslation();
  const navigate = useNavigate();
  const { openPage } = useOpenPage();
  const stepBack = useStepBack();
  const location = useLocation();
  const { section, entry, isShortcut, wizard, cleanPath } = readArrival(location);

  const tasks = useScheduledTasks();
  const [alertRound, setAlertRound] = useState(0);
  const alerts = useLoad(`alerts ${alertRound}`, async () => (await listAlertTasks()).map(toAlertTaskView));
  // The assistant sets up alerts, too, when it is asked for one in a chat.
  useReturn(() => {
    if (alerts.status !== 'loading') alerts.retry();
  });
  const unreadOf = useUnreadCounts();

  const [opened, setOpened] = useState<Opened>();
  const [arrivedBy, setArrivedBy] = useState('');
  if (wizard && arrivedBy !== location.key) {
    setArrivedBy(location.key);
    setOpened({ what: 'wizard', ...wizard });
  }
  const isArriving = !!wizard;
  useEffect(() => {
    // Else a reload, or the way back, would open it once more.
    if (isArriving) void navigate(cleanPath, { replace: true });
  }, [isArriving, cleanPath, navigate]);

  const back = () => {
    if (!isShortcut || !nativeGoBack()) stepBack();
  };
  const title = t(SECTION_TITLES[section]);
  useEffect(() => setPageTitle(title), [title]);
  const { showRouteAppHeader } = useRouteAppHeader({
    title,
    onBack: back,
    backgroundColor: '#fff',
    enabled: entry !== 'shortcut' || !!window.__orvexTasksWebHeader,
  });
  const hasHeader = !!window.__orvexTasksWebHeader || entry === 'tab' || showRouteAppHeader;

  const choose = (next: TaskCentreSection) => {
    const query = new URLSearchParams(location.search);
    query.set('section', next);
    void navigate({ search: `${query}` }, { replace: true, state: location.state });
  };
  const openTask = (kind: 'scheduled' | 'alert', id: number | string, tab?: 'records') => {
    const query = new URLSearchParams({ ...(kind === 'alert' && { taskType: kind }), ...(tab && { tab }) });
    const path = `/contextTask/${encodeURIComponent(id)}`;
    const nativePath = `${path}?${new URLSearchParams([...query, ['nativeTaskDetail', '1']])}`;
    openPage(`${query}` ? `${path}?${query}` : path, { independent: true, nativePath });
  };
  const askOrvex = (prompt: string) => openRemakeChat({ prompt, navigate: (path) => void navigate(path) });
  const close = () => setOpened(undefined);
  const recommend = {
    onCreate: (preset?: RecommendedTaskPreset) => setOpened({ what: 'form', preset }),
    onAskOrvex: askOrvex,
  };

  return (
    <div className={`scheduled-tasks-container${hasHeader ? ' route-app-header-page' : ''}`}>
      <TaskCentreHeader
        section={section}
        backLabel={isShortcut ? '返回' : hasHeader ? title : undefined}
        onBack={back}
        onChoose={choose}
        onCreate={() => openPage('/scheduledTasks?createPage=1', { independent: true })}
      />
      {section === 'scheduled' && (
        <TaskList className="scheduled-main-section" of={tasks} type="scheduled" {...recommend}>
          {(task) => (
            <ScheduledTaskCard
              key={task.id}
              task={task}
              unread={unreadOf(task.id)}
              onOpen={(tab) => openTask('scheduled', task.id, tab)}
              onChange={tasks.noteChange}
              onFailure={tasks.retry}
            />
          )}
        </TaskList>
      )}
      {section === 'alert' && (
        <TaskList className="scheduled-alert-section" of={alerts} type="alert" {...recommend}>
          {(alert) => (
            <AlertTaskCard
              key={alert.id}
              alert={alert}
              unread={unreadOf(alert.id)}
              onOpen={(tab) => openTask('alert', alert.id, tab)}
              onDelete={() => setAlertRound((count) => count + 1)}
              onFailure={alerts.retry}
            />
          )}
        </TaskList>
      )}
      {section === 'notifications' && (
        <LazyPart placeholder={<Placeholder kind="rows" />}>
          <NotifyPage embedded />
        </LazyPart>
      )}
      <LazyPart onClose={close}>
        {opened?.what === 'form' && (
          <CreateTaskLayer
            preset={opened.preset}
            onClose={close}
            onSuccess={tasks.reload}
            onAskOrvex={askOrvex}
          />
        )}
        {opened?.what === 'wizard' && (
          <TaskWizard initialPreset={opened.preset} onClose={close} onSuccess={tasks.reload} />
        )}
      </LazyPart>
    </div>
  );
}
