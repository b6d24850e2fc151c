/*
 * Lists research tasks in the order given, numbered from 1, each with a status badge and, where
 * there is one, a description. It serves both as the renderer of 'A2A.TaskList' nodes and as the
 * body of the panel in DeepResearchPlan.
 */
import { useTranslation } from 'react-i18next';
import { StepBadge } from '../StepBadge';
import { ResearchStatusIcon } from './ResearchStatusIcon';
import { researchStatus, type ResearchTask } from './researchTasks';
import './ResearchTaskList.css';

interface TaskListProps {
  tasks?: ResearchTask[];
  itemTaskState?: string;
}

/** The tasks of a research, and how far each has come. */
export function ResearchTaskList({ tasks, itemTaskState }: TaskListProps) {
  const { t } = useTranslation();
  // A missing or empty list, or a value that isn't a list, draws nothing.
  if (!Array.isArray(tasks) || tasks.length === 0) return null;
  return (
    <div className="research-task-list">
      {tasks.map((task, index) => {
        // One status decides the class, the icon and the words. A 'Running' task in a completed
        // answer gives 'completed', so the row becomes `is-completed` and its badge says Done.
        const status = researchStatus(task, itemTaskState);
        // Tasks without an id are keyed by position. An empty title is replaced too: the second
        // task becomes 'Research Task2' in English.
        return (
          <div key={task.id ?? index} className={`research-task-item is-${status}`}>
            <div className="research-task-item__header">
              <div className="research-task-item__title">
                <span className="research-task-item__index">{index + 1}</span>
                <span className="research-task-item__text">
                  {task.title || `${t('deep_research_task')}${index + 1}`}
                </span>
              </div>
              <div className="research-task-item__actions">
                <StepBadge status={status} className="research-task__status">
                  <span className="research-task__status-icon">
                    <ResearchStatusIcon status={status} />
                  </span>
                  {t(`deep_research_status_${status}`)}
                </StepBadge>
              </div>
            </div>
            {task.description && <div className="research-task-item__desc">{task.description}</div>}
          </div>
        );
      })}
    </div>
  );
}
