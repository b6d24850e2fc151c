import { listAlertTasks, listScheduledTasks } from '../data/scheduledTaskApi';
import { type ScheduledTaskView, toScheduledTaskForm } from '../data/scheduledTaskMapping';
import { type AlertTaskView, toAlertTaskView } from '../data/toAlertTaskView';

export interface DrawerLists {
  tasks: ScheduledTaskView[];
  alerts: AlertTaskView[];
  /** One of them is as it was before, or empty. */
  hasFailed: boolean;
}

/** Both at once. A list that fails stays as it was. */
export async function loadDrawerLists(shown?: DrawerLists): Promise<DrawerLists> {
  const [tasks, alerts] = await Promise.allSettled([listScheduledTasks(), listAlertTasks()]);
  return {
    tasks: tasks.status === 'fulfilled' ? tasks.value.map(toScheduledTaskForm) : (shown?.tasks ?? []),
    alerts: alerts.status === 'fulfilled' ? alerts.value.map(toAlertTaskView) : (shown?.alerts ?? []),
    hasFailed: tasks.status === 'rejected' || alerts.status === 'rejected',
  };
}
