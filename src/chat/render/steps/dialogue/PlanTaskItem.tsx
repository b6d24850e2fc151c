/*
 * Draws one numbered step of a plan with a badge for its status and, below it, what the step
 * brought, which goes back through A2AStateUI like an answer of its own. The reader can fold that
 * part away. The plan's `collapsed` decides how the step starts, and takes over again when it
 * changes.
 */
import { useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { isBrokenOff } from '~/chat/engine/protocol/taskStates';
import type { UINode } from '~/chat/engine/protocol/UIState';
import { A2AStateUI } from '~/chat/render/tree/A2AStateUI';
import { Icon } from '~/ui/icons/Icon';
import { StepBadge } from '../StepBadge';
import type { ToolCallProps } from '../toolCall/ToolCallProps';
import { stripMarkdown } from './stripMarkdown';
import './OrchestratorPlan.css';

/** One step of an agent's plan. */
export interface PlanTask {
  title: string;
  status?: string;
  /** What the step brought. */
  children?: UINode[];
  /**
   * A change of this value overrides what the reader chose; the same value again doesn't.
   */
  collapsed?: boolean;
}

/**
 * Translation keys by status in lower case. A status that isn't listed goes to the translation as
 * it was reported.
 */
const STATUS_KEYS = new Map([
  ['pending', 'deep_research_status_pending'],
  ['working', 'deep_research_status_running'],
  ['completed', 'deep_research_status_completed'],
  ['failed', 'deep_research_status_failed'],
  ['stopped', 'a2a.todo.stopped'],
]);

interface PlanTaskItemProps {
  task: PlanTask;
  position: number;
  /** The call that the plan came with. */
  call: ToolCallProps;
}

export function PlanTaskItem({ task, position, call }: PlanTaskItemProps) {
  const { t } = useTranslation();
  const { title, status, children, collapsed = false } = task;
  const [isCollapsed, setIsCollapsed] = useState(collapsed);
  // The last `collapsed` that came from the plan, kept to tell a change there from the reader's
  // own folding.
  const [given, setGiven] = useState(collapsed);
  // Set while rendering, not in an effect, so the step never appears with the outdated folding
  // first. setGiven has to be part of it: without it the condition would hold again at each
  // render, without end.
  if (given !== collapsed) {
    setGiven(collapsed);
    setIsCollapsed(collapsed);
  }
  // A2AStateUI gets the same state object until the children change, also when the step is folded
  // and unfolded.
  const tree = useMemo(() => ({ children }), [children]);
  const hasChildren = Array.isArray(children) && children.length > 0;
  // A step without a status is styled as pending, but gets no badge: that asks for a reported
  // `status`.
  const reported = status?.toLowerCase() || 'pending';
  const word = reported === 'working' && isBrokenOff(call.itemTaskState) ? 'stopped' : reported;
  // Entries that don't apply are `false` and are filtered out before the names are joined.
  const classes = [
    'plan-task-item',
    `is-${word}`,
    hasChildren && 'has-children',
    hasChildren && isCollapsed && 'is-collapsed',
  ];
  return (
    <div className={classes.filter(Boolean).join(' ')}>
      <div className="plan-task-item__header">
        <div className="plan-task-item__title">
          <span className="plan-task-item__index">{position}</span>
          <span className="plan-task-item__text">
            {stripMarkdown(title) || t('a2a.steps.unnamed', { position })}
          </span>
        </div>
        <div className="plan-task-item__actions">
          {status && <StepBadge status={word}>{t(STATUS_KEYS.get(word) ?? status)}</StepBadge>}
          {hasChildren && (
            <button
              type="button"
              className="plan-task-item__collapse"
              aria-expanded={!isCollapsed}
              title={t(isCollapsed ? 'a2a.steps.show' : 'a2a.steps.hide')}
              onClick={() => setIsCollapsed(!isCollapsed)}
            >
              <Icon name="down" />
            </button>
          )}
        </div>
      </div>
      {hasChildren && !isCollapsed && (
        <div className="plan-task-item__children">
          <A2AStateUI
            state={tree}
            taskState={call.taskState}
            _questionInfo={call._questionInfo}
            _isResubscribe={call._isResubscribe}
          />
        </div>
      )}
    </div>
  );
}
