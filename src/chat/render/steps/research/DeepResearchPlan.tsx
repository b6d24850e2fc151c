/*
 * Shows the aim of a research with a tally of its tasks, and the full task list on demand. The
 * button calls `show`, and `visible` then lets the panel be drawn through StepPortal. Card and
 * panel work from the same tasks and the same state of the answer, so they change together. A plan
 * without tasks shows just its aim, and one with neither shows nothing.
 */
import { useTranslation } from 'react-i18next';
import type { AnswerRendererProps } from '~/chat/render/tree/AnswerRenderer';
import { StepPortal } from '~/chat/render/tree/StepPortal';
import { useStepNote } from '~/chat/render/tree/useStepNote';
import { ViewActionIcon } from '~/chat/render/tree/ViewActionIcon';
import { ResearchStatusIcon } from './ResearchStatusIcon';
import { countResearchTasks, type ResearchTask } from './researchTasks';
import { ResearchTaskList } from './ResearchTaskList';
import './DeepResearchPlan.css';

interface CountsProps {
  tasks: ResearchTask[];
  /**
   * The state of the whole answer, not of a single task.
   */
  taskState?: string;
  /**
   * Sets the tally in the card apart from the one in the panel.
   */
  className: string;
}

function Counts({ tasks, taskState, className }: CountsProps) {
  const { t } = useTranslation();
  // The state of the answer has a say beside the tasks' own: once it's 'completed', a task that
  // still says 'Running' is counted as completed.
  const counts = countResearchTasks(tasks, taskState);
  // The three statuses are drawn in this fixed order, also those with no tasks: a count of 0 stays
  // visible and is marked `is-none`. The `as const` keeps the literal types that the icon and the
  // lookup in `counts` need.
  return (
    <div className={className}>
      {(['completed', 'running', 'pending'] as const).map((status) => (
        <span key={status} className={`stat-item ${status}${counts[status] ? '' : ' is-none'}`}>
          <ResearchStatusIcon status={status} /> {counts[status]} {t(`deep_research_status_${status}`)}
        </span>
      ))}
    </div>
  );
}

interface DeepResearchPlanProps extends AnswerRendererProps {
  objective?: string;
  tasks?: ResearchTask[];
}

/**
 * Shared, so that a plan without tasks works with the same list at each render.
 */
const NO_TASKS: ResearchTask[] = [];

/** What a research is after, and how many of its tasks are done. */
export function DeepResearchPlan({ objective, tasks = NO_TASKS, itemTaskState, _id }: DeepResearchPlanProps) {
  const { t } = useTranslation();
  // The note goes by the node's id, which ties the panel to this plan. The hook has to run before
  // the early return below, as hooks must be called in the same order at each render.
  const { show, visible } = useStepNote({ itemNoteId: _id });
  const hasTasks = tasks.length > 0;
  if (!objective && !hasTasks) return null;
  // The panel is mounted only while visible, and then holds a second tally and the list. Without
  // tasks the button is gone too, so there is nothing to open.
  return (
    <div className="DeepResearchPlan">
      <div className="research-plan-card">
        <div className="research-plan-card__objective">{objective}</div>
        {hasTasks && (
          <button type="button" className="research-plan-card__view" onClick={show}>
            <ViewActionIcon />
            {t('deep_research_view_task_list')}
          </button>
        )}
      </div>
      {hasTasks && <Counts className="research-plan-card__stats" tasks={tasks} taskState={itemTaskState} />}
      {hasTasks && visible && (
        <StepPortal>
          <div className="research-plan-panel" data-testid={`xxx-deep_research_plan-nodeId-${_id}`}>
            <div className="research-plan-panel__header">
              <div className="research-plan-panel__title">{t('deep_research_task_list')}</div>
              <div className="research-plan-panel__info">
                <div className="research-plan-panel__objective">{objective}</div>
                <Counts className="research-plan-panel__stats" tasks={tasks} taskState={itemTaskState} />
              </div>
            </div>
            <div className="research-plan-panel__body">
              <ResearchTaskList tasks={tasks} itemTaskState={itemTaskState} />
            </div>
          </div>
        </StepPortal>
      )}
    </div>
  );
}
