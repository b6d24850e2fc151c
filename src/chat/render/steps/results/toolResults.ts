/*
 * Decides from a result and its tool's name which viewer fits and whether there is anything to
 * open. The viewer follows from the ending of the first file, with chart tools and chart files as
 * the exception. Whether something can be opened depends on two lists of tool names, and for other
 * tools on what is left after filtering.
 */
import { recordOf } from '~/app/base/records/read';
import { isChartDataFile } from '~/app/net/projectFileUrl';
import { isText } from '../readJson';
import { filterRagResult } from './filterRagResult';

/** The viewer that fits a result. */
export type ToolResultKind =
  'A2A.Table' | 'A2A.InformationSearch' | 'A2A.Plotly' | 'A2A.Pdf' | 'A2A.Excel' | 'A2A.Word' | 'A2A.Image';

/**
 * JSON and images from these tools are shown as charts, whatever the file is called.
 */
const CHART_TOOLS = new Set(['chart_craft', 'chart_plot', 'chart_design']);

/** The addresses of a result that consists of files. */
export function resultFiles(result: unknown): string[] {
  const { type, content } = recordOf(result);
  // The first entry must be text, or the result counts as having no files; later entries that
  // aren't text are only skipped.
  return type === 'file' && Array.isArray(content) && isText(content[0]) ? content.filter(isText) : [];
}

export function getResultComponentName(result: unknown, tool: string): ToolResultKind | null {
  const [url = ''] = resultFiles(result);
  const isChart = () => CHART_TOOLS.has(tool) || isChartDataFile(url);
  // Cuts off query and fragment before looking for the ending: 'project/report.JSON#top' becomes
  // 'project/report.json' and then '.json'. Without any file the address is '', which matches
  // nothing and ends in null.
  switch (/\.[a-z]+$/.exec(url.toLowerCase().split(/[?#]/, 1)[0])?.[0]) {
    case '.csv':
      return 'A2A.Table';
    case '.json':
      return isChart() ? 'A2A.Plotly' : 'A2A.InformationSearch';
    case '.pdf':
      return 'A2A.Pdf';
    case '.xls':
    case '.xlsx':
    case '.xlsm':
      return 'A2A.Excel';
    case '.doc':
    case '.docx':
      return 'A2A.Word';
    case '.png':
    case '.jpg':
    case '.jpeg':
      return isChart() ? 'A2A.Plotly' : 'A2A.Image';
    default:
      return null;
  }
}

/** Their card says all there is. */
const WITHOUT_RESULT = new Set(['normalize_time', 'write_todos', 'code_tool', 'read_file', 'write_file']);
/** Their result has a view of its own, which also knows how to be empty. */
const WITH_OWN_VIEW = new Set([
  'index_description',
  'data_search_tool',
  'find_comparable_companies_v2',
  'smart_reader_chat',
  'multi_smart_reader_chat',
  'fin_doc_search',
  'generate_skill_content',
  'generate_skill_resources',
]);

export function hasResultToShow(result: unknown, tool: string): boolean {
  if (WITHOUT_RESULT.has(tool)) return false;
  if (WITH_OWN_VIEW.has(tool)) return true;
  // A list of searches whose documents are all hidden becomes empty here and so counts as nothing
  // to show.
  const shown = filterRagResult(result);
  return Array.isArray(shown) ? shown.length > 0 : Boolean(shown);
}
