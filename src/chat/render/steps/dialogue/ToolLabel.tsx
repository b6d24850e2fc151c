/*
 * Shows the code in a tool's result as a translated line, for as long as that line holds. It goes
 * when the answer has broken off, or when the report it announces has arrived.
 */
import { useTranslation } from 'react-i18next';
import { recordOf } from '~/app/base/records/read';
import { isBrokenOff } from '~/chat/engine/protocol/taskStates';
import type { UIState } from '~/chat/engine/protocol/UIState';
import { useAnswerPart } from '~/chat/render/tree/AnswerRenderer';
import { stringOf } from '../readJson';
import type { ToolCallProps } from '../toolCall/ToolCallProps';
import '../toolCall/StepCard.css';

/** "Generating final report" */
const WRITING_REPORT = 'C0006';

function hasReport({ children }: UIState): boolean {
  // A report counts once its results have an entry: a node with an empty list leaves the label in
  // place.
  const report = children?.find((node) => node?.componentName === 'A2A.DeepResearchReport');
  const results = report?.properties?.results;
  return Array.isArray(results) && results.length > 0;
}

/** What the agent is about, as one of its codes. */
export function ToolLabel({ result, _state, itemTaskState }: ToolCallProps) {
  const { t } = useTranslation();
  // Watches the answer around this call, because the report is a node of its own there.
  const isReportThere = useAnswerPart(_state, hasReport);
  // The code itself is the translation key; a result without a text code has no label.
  const code = stringOf(recordOf(result).code);
  // "The research is in progress" isn't true any more.
  if (!code || isBrokenOff(itemTaskState) || (code === WRITING_REPORT && isReportThere)) return null;
  return <span className="tool-switch-mode">{t(code)}</span>;
}
