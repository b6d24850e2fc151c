import type { ComponentProps, ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { LoadState } from '~/ui/load/LoadState';
import { Placeholder } from '~/ui/load/Placeholder';
import type { Loaded } from '~/ui/load/useLoad';
import { useScrollPlace } from '~/ui/useReturnState';
import { TaskListFailure } from './TaskListFailure';
import './TaskList.css';
import { TaskRecommendations } from './TaskRecommendations';

interface TaskListProps<Task> extends ComponentProps<typeof TaskRecommendations> {
  className: string;
  of: Loaded<Task[]>;
  /** The card of one task. */
  children: (task: Task) => ReactNode;
}

/** The cards of one section, or what to do for the first one. */
export function TaskList<Task>({ className, of, children, ...recommendations }: TaskListProps<Task>) {
  const { t } = useTranslation();
  const place = useScrollPlace(className);
  const draw = () => {
    if (of.data?.length) return of.data.map(children);
    if (of.status === 'ready') return <TaskRecommendations {...recommendations} />;
    if (of.status === 'failed') return <TaskListFailure onRetry={of.retry} />;
    return <LoadState of={of} waiting={t('Loading')} placeholder={<Placeholder kind="cards" />} />;
  };
  return (
    <div ref={place} className={`task-list ${className}`}>
      {draw()}
    </div>
  );
}
