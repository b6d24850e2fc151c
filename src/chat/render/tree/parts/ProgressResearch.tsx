import { FLOW_TYPE_MAP } from '~/app/base/conversation/chatConstants';
import { isBrokenOff, isSettledAnswerState } from '~/chat/engine/protocol/taskStates';
import { ProgressBar } from './ProgressBar';
import './ProgressResearch.css';
import { TextLoading } from './TextLoading';

interface ProgressResearchProps {
  title?: string;
  text?: string[];
  percent?: number;
  limit?: number;
  /** Of the question: nothing moves once it has ended, and what was broken off isn't under way. */
  taskState?: string;
  _isResubscribe?: boolean;
}

/** How far a deep research has come, and what it is doing. */
export function ProgressResearch({
  title,
  text = [],
  percent,
  limit,
  taskState,
  _isResubscribe,
}: ProgressResearchProps) {
  if ((!title && !text.length) || isBrokenOff(taskState)) return null;
  return (
    <section className={`progress-research${isSettledAnswerState(taskState) ? ' is-over' : ''}`}>
      <h4 className="progress-research__title">{title}</h4>
      <TextLoading text={text} LineNum={2} _chatMode={FLOW_TYPE_MAP.REASON} _isResubscribe={_isResubscribe} />
      <ProgressBar percent={percent} limit={limit} />
    </section>
  );
}
