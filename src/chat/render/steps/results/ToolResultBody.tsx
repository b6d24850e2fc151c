/*
 * Chooses the view for the tool result that a sheet shows. The flags in the sheet's data are asked
 * in turn and the first match wins, so their order matters when several are set. Without a match,
 * a file goes to its viewer, and anything else ends as text.
 */
import { recordOf } from '~/app/base/records/read';
import { LazyBoundary } from '../LazyBoundary';
import { isText, stringOf } from '../readJson';
import { StepText } from '../StepText';
import type { ToolResultSheetData } from '../toolCall/toolResultDescriptor';
import { ComparableCompanies } from './ComparableCompanies';
import { DataSearchTool } from './DataSearchTool';
import { SkillBoard } from './SkillBoard';
import { StepResultFile } from './StepResultFile';

/** The result of a tool, inside its sheet. */
export function ToolResultBody(data: ToolResultSheetData) {
  const { result, summaryText, argsDisplay, resultUrl, componentName, _questionInfo } = data;
  if (data.isIndexDescription || data.isSmartReaderChat) {
    return <StepText text={summaryText} _questionInfo={_questionInfo} />;
  }
  if (data.isDataSearchTool) return <DataSearchTool result={result} _questionInfo={_questionInfo} />;
  if (data.isComparableCompanies) return <ComparableCompanies result={result} />;
  if (data.isStreamingTool) {
    return (
      <>
        {data.skillMeta && <SkillBoard skill={data.skillMeta} lang={data.lang} />}
        <StepText text={summaryText} _questionInfo={_questionInfo} />
      </>
    );
  }
  // Both are needed: an address without a component name has no viewer and goes on to the text
  // below.
  if (resultUrl && componentName) {
    return (
      <LazyBoundary>
        <StepResultFile
          kind={componentName}
          url={resultUrl}
          title={argsDisplay}
          _questionInfo={_questionInfo}
        />
      </LazyBoundary>
    );
  }
  // A result that is text comes before a description. An empty string counts as missing here, so
  // the summary and then the arguments take its place.
  const text = isText(result) ? result : stringOf(recordOf(result).description);
  return <StepText text={text || summaryText || argsDisplay} _questionInfo={_questionInfo} />;
}
