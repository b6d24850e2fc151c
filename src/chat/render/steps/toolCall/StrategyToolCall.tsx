/*
 * Draws one strategy step as a card and, once opened, a panel with the text of its result. Only
 * the names in the set, with a list as result, yield parts; those parts decide whether the card
 * can be opened and what the panel says. Whether the panel shows is kept by `useStepNote` under
 * the step's `_id`, so this component has no state of its own.
 */
import { recordOf } from '~/app/base/records/read';
import type { AnswerRendererProps } from '~/chat/render/tree/AnswerRenderer';
import { StepPortal } from '~/chat/render/tree/StepPortal';
import { useStepNote } from '~/chat/render/tree/useStepNote';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { getToolDisplayName } from '../getToolDisplayName';
import { isText } from '../readJson';
import { agentStepStatus } from '../stepStatus';
import { StepText } from '../StepText';
import { StepCard } from './StepCard';

const STRATEGY_TOOLS = new Set([
  'strategy_design',
  'strategy_revise',
  'strategy_analyze',
  'strategy_run',
  'strategy_submit_simulation',
  'general_answer',
]);

/** What each part of a result says. */
const partText = (part: unknown): string => {
  // A part may be plain text or a record, so both readings are tried in the next line.
  const { text, description, content } = recordOf(part);
  // The order is a ranking: the part itself, then `text`, `description` and `content`. A part with
  // `description` 'b' and `content` 'c' gives 'b'.
  return [part, text, description, content].find(isText) ?? '';
};

/**
 * Parts without text are dropped before joining, so they leave no blank paragraphs: 'a', {} and {
 * text: 'b' } become 'a', an empty line and 'b'.
 */
const resultText = (result: unknown[]): string => result.map(partText).filter(Boolean).join('\n\n');

interface StrategyToolCallProps extends AnswerRendererProps {
  /** Of the tool. */
  name?: string;
  argsDisplay?: string;
  result?: unknown;
  status?: string;
}

/** One step of an agent that builds trading strategies. */
export function StrategyToolCall({
  _id,
  itemTaskState,
  name = 'StrategyToolCall',
  argsDisplay,
  result,
  status,
  _questionInfo,
}: StrategyToolCallProps) {
  useAppLanguage();
  const { show, visible } = useStepNote({ itemNoteId: _id });
  // Another tool, or a result that isn't a list, gives no parts, and then the card gets no
  // `onOpen` even when completed.
  const parts = STRATEGY_TOOLS.has(name) && Array.isArray(result) ? result : [];
  return (
    <div className="StrategyToolCall">
      <StepCard
        name={getToolDisplayName(name)}
        params={
          argsDisplay && (
            <span className="tool-params" title={argsDisplay}>
              {argsDisplay}
            </span>
          )
        }
        status={agentStepStatus({ status, itemTaskState })}
        onOpen={status === 'completed' && parts.length > 0 ? show : undefined}
      />
      {visible && (
        <StepPortal>
          <div className="agent-step__result-panel" data-testid="strategy-tool-call-result">
            <div className="agent-step__result-body">
              <StepText text={resultText(parts)} _questionInfo={_questionInfo} />
            </div>
          </div>
        </StepPortal>
      )}
    </div>
  );
}
