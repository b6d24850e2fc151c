/*
 * Draws a sub-agent's task, a header with step count and total time, and a list of steps that
 * folds. Whether the list is open comes from the user's toggling, the collapsed property and the
 * share flag in the store. The state of the whole task decides whether clocks may run, and it is
 * handed down to the rows. Rows stay mounted while the list is folded, so a result opened from one
 * of them can remain on screen.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useSelector } from 'react-redux';
import type { ConversationState } from '~/chat/engine/store/ConversationStore';
import type { AnswerRendererProps } from '~/chat/render/tree/AnswerRenderer';
import { useSecondClock } from '~/ui/useSecondClock';
import { IconButton } from '~/ui/controls/IconButton';
import { leftOpenStatus } from '../stepStatus';
import type { AgentStep } from './AgentStep';
import { AgentStepRow } from './AgentStepRow';
import { Duration } from './Duration';
import './AgentContainer.css';

interface AgentContainerProps extends AnswerRendererProps {
  /** Of the sub-agent. */
  name?: string;
  /** What it was asked to do. */
  task?: string;
  steps?: AgentStep[];
  /**
   * Not just the initial state: a later change overrides what the user chose.
   */
  collapsed?: boolean;
}

const NO_STEPS: AgentStep[] = [];

/** From the first step's start to the last one's end, or until now. */
function TotalDuration({ steps, isRunning }: { steps: AgentStep[]; isRunning: boolean }) {
  const now = useSecondClock(isRunning);
  // Steps without times, such as notes, are skipped. The end is that of the last step in list
  // order that has one, not the latest time found: ends at 5 and 65 seconds after the start give
  // 65 seconds.
  const start = steps.find((step) => step.startTime)?.startTime;
  const ends = steps.filter((step) => step.endTime);
  return (
    <Duration
      className="agent-container__duration"
      start={start}
      end={isRunning ? now : ends[ends.length - 1]?.endTime}
    />
  );
}

/** A part of the answer that a sub-agent worked on, with its steps. */
export function AgentContainer({
  name = 'Agent',
  task = '',
  steps = NO_STEPS,
  collapsed = true,
  itemTaskState,
  _id,
  _questionInfo,
}: AgentContainerProps) {
  const { t } = useTranslation();
  const isShared = useSelector(({ a2a }: ConversationState) => a2a.isShareFlag);
  const [isCollapsed, setIsCollapsed] = useState(collapsed);
  // The property as last seen. Comparing against it lets a changed property take effect during
  // render, while the user's own toggling survives renders in which it stays the same.
  const [given, setGiven] = useState(collapsed);
  if (given !== collapsed) {
    setGiven(collapsed);
    setIsCollapsed(collapsed);
  }
  const hasSteps = steps.length > 0;
  // An empty name can get here, as the default replaces only undefined. The return has to stay
  // below the hooks, which must run in each render.
  if (!name && !task && !hasSteps) return null;

  // Sharing opens the list without touching isCollapsed, so the former state returns afterwards.
  const isOpen = isShared || !isCollapsed;
  // Undefined both disables the header and hides the button. The button has no handler of its own;
  // its click bubbles up to the header.
  const toggle = hasSteps && !isShared ? () => setIsCollapsed(!isCollapsed) : undefined;
  // Both must hold: a step left at "running" after the task has ended must not keep the clock
  // going.
  const isRunning =
    leftOpenStatus(itemTaskState) === 'running' && steps.some(({ status }) => status === 'running');
  return (
    <div className="agent-container">
      {task && <div className="agent-container__task">{task}</div>}
      {(name || hasSteps) && (
        <div className="agent-container__box">
          <div className={`agent-container__header${hasSteps ? ' clickable' : ''}`} onClick={toggle}>
            <span className="agent-container__name">{t(name)}</span>
            {hasSteps && (
              <span className="agent-container__desc">{t('total_steps', { formats: steps.length })}</span>
            )}
            {leftOpenStatus(itemTaskState) !== 'failed' && (
              <TotalDuration steps={steps} isRunning={isRunning} />
            )}
            {toggle && (
              <IconButton
                icon="down"
                className="agent-container__toggle"
                aria-expanded={isOpen}
                label={t(isOpen ? 'a2a.steps.hide' : 'a2a.steps.show')}
              />
            )}
          </div>
          <div className="agent-container__steps" hidden={!isOpen}>
            {steps.map((step, position) => (
              <AgentStepRow
                key={step.id ?? `${_id}-${position}`}
                step={step}
                noteId={`${_id}-step-${position}`}
                isListed={isOpen}
                itemTaskState={itemTaskState}
                _questionInfo={_questionInfo}
              />
            ))}
          </div>
        </div>
      )}
    </div>
  );
}
