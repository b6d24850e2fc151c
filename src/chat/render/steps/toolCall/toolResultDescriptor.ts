/*
 * Builds the plain data from which a sheet shows a tool's result. The tool's name sets the flags
 * and picks the summary, while the result supplies its files and the kind of component. Missing
 * values are replaced by empty ones, so the members keep their place. Nothing is stored: the same
 * call and surroundings are simply read anew each time.
 */
import { recordOf } from '~/app/base/records/read';
import type { QuestionInfo } from '~/chat/render/tree/AnswerRenderer';
import type { AppLanguage } from '~/i18n/normalizeLanguage';
import type { SheetDescriptor } from '~/ui/sheet/SheetDescriptor';
import { getToolDisplayName } from '../getToolDisplayName';
import { stringOf } from '../readJson';
import { SUMMARY_TEXT_EXTRACTORS } from '../results/summaryTexts';
import { getResultComponentName, resultFiles, type ToolResultKind } from '../results/toolResults';
import type { SkillMeta, ToolCallProps } from './ToolCallProps';

/** What the sheet with a tool's result shows. Hosts draw it themselves: every member is always there. */
export interface ToolResultSheetData {
  isIndexDescription: boolean;
  isSmartReaderChat: boolean;
  isDataSearchTool: boolean;
  isComparableCompanies: boolean;
  isWriteFile: boolean;
  isWriteTodos: boolean;
  /** The tool writes a skill. */
  isStreamingTool: boolean;
  /**
   * Empty for tools without an extractor, and where the extractor finds nothing.
   */
  summaryText: string;
  result: unknown;
  /**
   * Filled only for `write_file`.
   */
  writeFileDisplayText: string;
  skillMeta: SkillMeta;
  /**
   * Only 'en-US' gives 'ENS'; every other language gives 'CHS'.
   */
  lang: 'CHS' | 'ENS';
  /**
   * The first file of the result; further ones are left out.
   */
  resultUrl: string | null;
  componentName: ToolResultKind | null;
  argsDisplay: string;
  _questionInfo: Pick<QuestionInfo, 'itemContextId' | 'questionIndexID' | 'chatMode'>;
}

/** What was written, above a link to the file. */
function writtenFileText({ args, argsDisplay, result }: ToolCallProps): string {
  // The result is a record here, whose own `result` member holds the written text.
  const { url, result: body } = recordOf(result);
  const link = stringOf(url);
  // The label falls back from the file name to the arguments and at last to the address itself.
  const label = stringOf(args?.filename) || argsDisplay || link;
  // With no address there is nothing to link, so the text stands alone, or the label if there is
  // no text.
  if (!link) return stringOf(body) || label;
  // Markdown: text 'Hi', file name 'a.md' and address 'u' give 'Hi', an empty line and
  // '[a.md](u)'. Without text only the link remains.
  return `${body ? `${stringOf(body)}\n\n` : ''}[${label}](${link})`;
}

interface Surroundings {
  /** The conversation on the screen, for answers that don't name theirs. */
  contextId: string;
  language: AppLanguage;
}

export function toolResultDescriptor(
  call: ToolCallProps,
  { contextId, language }: Surroundings,
): SheetDescriptor & { data: ToolResultSheetData } {
  // The defaults fill in for undefined only. A result that hasn't come becomes null, so the member
  // is present in the data.
  const { name = 'ToolCall', args, argsDisplay, result = null, skillMeta, _questionInfo: question } = call;
  return {
    type: 'tool-result',
    nativeVersion: 2,
    title: getToolDisplayName(name, args),
    data: {
      isIndexDescription: name === 'index_description',
      isSmartReaderChat: name === 'smart_reader_chat' || name === 'multi_smart_reader_chat',
      isDataSearchTool: name === 'data_search_tool',
      isComparableCompanies: name === 'find_comparable_companies_v2',
      isWriteFile: name === 'write_file',
      isWriteTodos: name === 'write_todos',
      isStreamingTool: name === 'generate_skill_content' || name === 'generate_skill_resources',
      summaryText: SUMMARY_TEXT_EXTRACTORS.get(name)?.(result) ?? '',
      result,
      writeFileDisplayText: name === 'write_file' ? writtenFileText(call) : '',
      skillMeta: skillMeta ?? {},
      lang: language === 'en-US' ? 'ENS' : 'CHS',
      resultUrl: resultFiles(result)[0] ?? null,
      componentName: getResultComponentName(result, name),
      argsDisplay: argsDisplay ?? '',
      _questionInfo: {
        itemContextId: question.itemContextId || contextId,
        questionIndexID: question.questionIndexID,
        chatMode: question.chatMode,
      },
    },
  };
}
