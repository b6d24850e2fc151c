import { useMemo, useState } from 'react';
import { type Loaded, useLoad } from '~/ui/load/useLoad';
import { useReturn } from '~/ui/useReturn';
import { listScheduledTasks } from '../data/scheduledTaskApi';
import { type ScheduledTaskView, toScheduledTaskForm } from '../data/scheduledTaskMapping';
import type { ScheduledTask } from '../data/scheduledTaskRecords';

type ScheduledTasks = Loaded<ScheduledTaskView[]> & {
  /** Shows the list as loading, and loads it. */
  reload: () => void;
  /** The service has confirmed it; the task as it stands there now. */
  noteChange: (changed: ScheduledTask) => void;
};

const withChange = (tasks: ScheduledTaskView[], changed: ScheduledTask): ScheduledTaskView[] =>
  changed.status === 3
    ? tasks.filter(({ id }) => id !== changed.id)
    : tasks.map((task) => (task.id === changed.id ? toScheduledTaskForm(changed) : task));

/** The user's scheduled tasks, loaded again quietly each time the user comes back. */
export function useScheduledTasks(): ScheduledTasks {
  const [round, setRound] = useState(0);
  /** A list that was asked for before a change doesn't know of it. */
  const [changes, setChanges] = useState<ScheduledTask[]>([]);
  const list = useLoad(`scheduled tasks ${round}`, async () => {
    const known = changes.length;
    return { tasks: (await listScheduledTasks()).map(toScheduledTaskForm), known };
  });
  const { status, data, retry } = list;
  useReturn(() => {
    // What is on its way will do; a second load that failed would leave nothing to see.
    if (status !== 'loading') retry();
  });
  const tasks = useMemo(
    () => data && changes.slice(data.known).reduce(withChange, data.tasks),
    [data, changes],
  );
  const common = {
    retry,
    reload: () => setRound((count) => count + 1),
    noteChange: (changed: ScheduledTask) => setChanges((before) => [...before, changed]),
  };
  // The user hasn't asked for a quiet load and needn't hear that it has failed.
  if (tasks) return { ...common, status: 'ready', data: tasks };
  if (list.status === 'failed') return { ...common, status: 'failed', error: list.error };
  return { ...common, status: 'loading' };
}
