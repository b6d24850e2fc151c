/*
 * Picks how to draw what one step returned, going by the tool's name first and by the shape of the
 * result second. Named tools leave early with a summary text or a view of their own. What remains
 * is tried as a list of files, and a description or the step's arguments serve as the last resort.
 */
import { recordOf } from '~/app/base/records/read';
import type { QuestionInfo } from '~/chat/render/tree/AnswerRenderer';
import type { AgentStep } from '../agents/AgentStep';
import { stringOf } from '../readJson';
import { StepText } from '../StepText';
import { ComparableCompanies } from './ComparableCompanies';
import { DataSearchTool } from './DataSearchTool';
import { StepResultFile } from './StepResultFile';
import { SUMMARY_TEXT_EXTRACTORS } from './summaryTexts';
import { getResultComponentName, resultFiles } from './toolResults';

interface AgentStepResultProps {
  step: AgentStep;
  _questionInfo?: QuestionInfo;
}

/** Everything that a step of a sub-agent found. */
export function AgentStepResult({ step, _questionInfo }: AgentStepResultProps) {
  const { name = '', result, argsDisplay = '' } = step;
  const summarise = SUMMARY_TEXT_EXTRACTORS.get(name);
  if (summarise) return <StepText text={summarise(result)} _questionInfo={_questionInfo} />;
  if (name === 'data_search_tool') return <DataSearchTool result={result} _questionInfo={_questionInfo} />;
  if (name === 'find_comparable_companies_v2') return <ComparableCompanies result={result} />;
  // The kind comes from the first file alone, so all files of one result share a viewer. It is
  // null when that file's ending is unknown or there are no files.
  const kind = getResultComponentName(result, name);
  if (kind) {
    return resultFiles(result).map((url, index) => (
      <StepResultFile
        key={`${index}-${url}`}
        kind={kind}
        url={url}
        title={argsDisplay}
        _questionInfo={_questionInfo}
      />
    ));
  }
  return (
    <StepText text={stringOf(recordOf(result).description) || argsDisplay} _questionInfo={_questionInfo} />
  );
}
