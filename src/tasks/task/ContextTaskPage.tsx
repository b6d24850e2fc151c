import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useNavigate, useParams, useSearchParams } from 'react-router';
import { nativeGoBack } from '~/app/host/navigation/pageNavigation';
import { useStepBack } from '~/app/host/navigation/useStepBack';
import { useOwnerKey } from '~/app/net/useOwnerKey';
import { Tabs } from '~/ui/controls/Tabs';
import { HeaderPage } from '~/ui/header/HeaderPage';
import { LoadState } from '~/ui/load/LoadState';
import { Placeholder } from '~/ui/load/Placeholder';
import { useLoad } from '~/ui/load/useLoad';
import { useReturnState } from '~/ui/useReturnState';
import { TaskListFailure } from '../centre/TaskListFailure';
import { listAlertTasks, listScheduledTasks } from '../data/scheduledTaskApi';
import { type ScheduledTaskView, toScheduledTaskForm } from '../data/scheduledTaskMapping';
import { type AlertTaskView, toAlertTaskView } from '../data/toAlertTaskView';
import { AlertDetails } from './AlertDetails';
import './ContextTaskPage.css';
import { ScheduledTaskDetails } from './ScheduledTaskDetails';
import { TaskRunRecords } from './TaskRunRecords';

type Task = { kind: 'scheduled'; view: ScheduledTaskView } | { kind: 'alert'; view: AlertTaskView };

const TAB_TITLES = { details: 'TaskDetails', records: 'ScheduledTaskRunRecords' };
type Tab = keyof typeof TAB_TITLES;

/** The service has no way to ask for a single one. */
async function findTask(kind: Task['kind'], id: string): Promise<Task> {
  const isAsked = (one: { id: number | string }) => String(one.id) === id;
  if (kind === 'alert') {
    const alert = (await listAlertTasks()).find(isAsked);
    if (alert) return { kind, view: toAlertTaskView(alert) };
  } else {
    const task = (await listScheduledTasks()).find(isAsked);
    if (task) return { kind, view: toScheduledTaskForm(task) };
  }
  throw new Error(`No ${kind} task ${id}`);
}

interface TaskPageProps {
  kind: Task['kind'];
  id: string;
  initialTab: Tab;
  /** The host has opened the page on its own. */
  isIndependent: boolean;
}

function TaskPage({ kind, id, initialTab, isIndependent }: TaskPageProps) {
  const { t } = useTranslation();
  const navigate = useNavigate();
  const stepBack = useStepBack();
  const [tab, setTab] = useReturnState('task tab', initialTab);
  const isValid = kind === 'alert' ? id !== '' : /^\d+$/.test(id);
  const found = useLoad(isValid && `${kind} task ${id}`, () => findTask(kind, id), { isOnce: true });
  /** As it has been saved since. */
  const [saved, setSaved] = useState<ScheduledTaskView>();
  const task: Task | undefined = saved ? { kind: 'scheduled', view: saved } : found.data;

  const draw = () => {
    if (!isValid || found.status === 'failed')
      return <TaskListFailure onRetry={found.retry} onBack={() => void navigate('/scheduledTasks')} />;
    if (!task)
      return <LoadState of={found} waiting={t('Loading')} placeholder={<Placeholder kind="cards" />} />;
    return (
      <>
        <Tabs
          label={task.view.name}
          tabs={(['details', 'records'] as const).map((one) => ({ id: one, label: t(TAB_TITLES[one]) }))}
          chosen={tab}
          onChoose={setTab}
          className="context-task-tabs"
        />
        {/* Loads whenever it is opened: a run that was just asked for takes its time. */}
        {tab === 'records' && <TaskRunRecords taskId={task.view.id} />}
        {/* Stays, with what has been typed. */}
        <div hidden={tab !== 'details'}>
          {task.kind === 'alert' ? (
            <AlertDetails alert={task.view} />
          ) : (
            <ScheduledTaskDetails task={task.view} onSave={setSaved} />
          )}
        </div>
      </>
    );
  };
  return (
    <HeaderPage
      title={task?.view.name || t('ScheduledTaskRunRecords')}
      onBack={() => {
        if (!isIndependent || !nativeGoBack()) stepBack();
      }}
      nativeMode="title"
      hasOwnHeader={isIndependent || !!window.__orvexTasksWebHeader}
      className="context-task-container"
    >
      {draw()}
    </HeaderPage>
  );
}

/** One task or alert: what it does and when, and what came of it. */
export function ContextTaskPage() {
  const { taskId = '' } = useParams();
  const [query] = useSearchParams();
  const owner = useOwnerKey();
  const kind = query.get('taskType')?.toLowerCase() === 'alert' ? 'alert' : 'scheduled';
  return (
    <TaskPage
      key={`${owner} ${kind} ${taskId}`}
      kind={kind}
      id={taskId.trim()}
      initialTab={query.get('tab') === 'records' ? 'records' : 'details'}
      isIndependent={query.get('nativeTaskDetail') === '1'}
    />
  );
}
