/*
 * Draws one entry of a sub-agent's step list, and separately the panel with that step's result.
 * Tool calls get a name, parameters, duration and status; other steps show only their description.
 * A tool call can be opened if it is completed and a view for its result exists. The row depends
 * on the list being open and the panel on the note being visible, so folding the list leaves an
 * open result in place.
 */
import { memo } from 'react';
import { recordOf } from '~/app/base/records/read';
import type { QuestionInfo } from '~/chat/render/tree/AnswerRenderer';
import { StepPortal } from '~/chat/render/tree/StepPortal';
import { StepStatusMark } from '~/chat/render/tree/StepStatusMark';
import { useStepNote } from '~/chat/render/tree/useStepNote';
import { ViewActionIcon } from '~/chat/render/tree/ViewActionIcon';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { lazyComponent } from '~/ui/lazyComponent';
import { pressProps } from '~/ui/touch/pressProps';
import { useSecondClock } from '~/ui/useSecondClock';
import { Icon } from '~/ui/icons/Icon';
import { DataSearchMarquee } from '../DataSearchMarquee';
import { getToolDisplayName } from '../getToolDisplayName';
import { LazyBoundary } from '../LazyBoundary';
import { stringOf } from '../readJson';
import { getResultComponentName } from '../results/toolResults';
import { agentStepStatus } from '../stepStatus';
import type { AgentStep } from './AgentStep';
import { Duration } from './Duration';
import './AgentStepRow.css';

/**
 * Imported on demand; the LazyBoundary around its use covers the wait.
 */
const AgentStepResult = lazyComponent(() =>
  import('../results/AgentStepResult').then((m) => m.AgentStepResult),
);

/** Their result has a view of its own, whatever its form. */
const WITH_OWN_VIEW = new Set([
  'agent_summary_tool',
  'find_comparable_companies_v2',
  'data_search_tool',
  'agent_summary_for_search',
  'data_summarizer_tool',
  'index_description',
  'smart_reader_chat',
  'fin_doc_search',
]);

/**
 * Decides whether a row can be pressed. Running and failed calls can't be opened, even if they
 * carry a result. For names outside the set, the form of the result has to lead to a component.
 */
const hasResult = ({ type, name = '', status, result }: AgentStep) =>
  type === 'tool-call' &&
  status === 'completed' &&
  (WITH_OWN_VIEW.has(name) || getResultComponentName(result, name) !== null);

interface AgentStepRowProps {
  /**
   * Compared by identity because of memo: a step changed in place would not be redrawn, so updates
   * need a new object.
   */
  step: AgentStep;
  /**
   * Ties the row to its panel. AgentContainer builds it from its own id and the step's position,
   * so steps should keep their places while a result is open.
   */
  noteId: string;
  /** The list of steps is open. The result stays open without it. */
  isListed: boolean;
  /**
   * Of the task as a whole. It can overrule the step's own status: a step still "running" in a
   * failed task is shown as failed.
   */
  itemTaskState?: string;
  _questionInfo?: QuestionInfo;
}

/** One step of a sub-agent, and the panel with its result. */
export const AgentStepRow = memo(function AgentStepRow({
  step,
  noteId,
  isListed,
  itemTaskState,
  _questionInfo,
}: AgentStepRowProps) {
  const { show, visible } = useStepNote({ itemNoteId: noteId });
  // The two parts are siblings on purpose: with the panel inside the listed part, folding the
  // steps would close what is being read.
  return (
    <>
      {isListed && (
        <div className="agent-step">
          <div className="agent-step__timeline">
            <span className="agent-step__line" />
            <span className="agent-step__dot" />
          </div>
          {step.type === 'tool-call' ? (
            <ToolStep
              step={step}
              status={agentStepStatus({ ...step, itemTaskState })}
              onOpen={hasResult(step) ? show : undefined}
            />
          ) : (
            <div className="agent-step__text">{stringOf(recordOf(step.result).description)}</div>
          )}
        </div>
      )}
      {visible && (
        <StepPortal>
          <div className="agent-step__result-panel">
            <div className="agent-step__result-body">
              <LazyBoundary>
                <AgentStepResult step={step} _questionInfo={_questionInfo} />
              </LazyBoundary>
            </div>
          </div>
        </StepPortal>
      )}
    </>
  );
});

interface ToolStepProps {
  step: AgentStep;
  /**
   * The status already reconciled with the task, which may differ from step.status.
   */
  status: string;
  /**
   * Left out when there is nothing to open; the row then loses its clickable style and the view
   * icon.
   */
  onOpen?: () => void;
}

function ToolStep({ step, status, onOpen }: ToolStepProps) {
  // No value is taken from it. The memo around AgentStepRow holds back redraws from the parent, so
  // a change of language has to reach the tool's name through a hook in here.
  useAppLanguage();
  const { name = '', args, argsDisplay, startTime, endTime } = step;
  const isRunning = status === 'running';
  // Without a start there is no duration to count, so the clock stays off.
  const now = useSecondClock(isRunning && !!startTime);
  // A recorded end wins over the clock. With neither, as for a finished step without endTime,
  // Duration gets no end. A failed step shows no duration at all.
  return (
    <div className={`agent-step__content${onOpen ? ' clickable' : ''}`} {...pressProps(onOpen)}>
      <Icon name="code" size={16} className="agent-step__icon" />
      <div className="agent-step__info">
        <span className="agent-step__tool">{getToolDisplayName(name || 'tool call', args)}</span>
        {name === 'data_search_tool' ? (
          <DataSearchMarquee className="agent-step__params" args={args} isRunning={isRunning} />
        ) : (
          argsDisplay && (
            <span className="agent-step__params" title={argsDisplay}>
              {argsDisplay}
            </span>
          )
        )}
      </div>
      <div className="agent-step__actions">
        {status !== 'failed' && (
          <Duration
            className="agent-step__duration"
            start={startTime}
            end={endTime || (isRunning ? now : undefined)}
          />
        )}
        <StepStatusMark status={status} className="agent-step__status" />
        {onOpen && <ViewActionIcon className="agent-step__eye" />}
      </div>
    </div>
  );
}
