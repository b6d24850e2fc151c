import { readTextFile } from '~/app/net/readFile';
import { getFirstComponentProps, hasAnswerContent, type UIState } from '~/chat/engine/protocol/UIState';
import { type AnswerSources, asList } from '~/chat/render/text/sources/citationSources';
import type { ReferenceItem } from '~/chat/render/text/sources/ReferenceItem';
import { translate } from '~/i18n/translate';
import {
  buildCitationTable,
  type CitationColumn,
  type CitationRow,
  type DataBlock,
} from './buildCitationTable';
import { parseCsvRows } from './parseCsvRows';

/** The answer that a cited table belongs to. */
export interface TableOwner {
  question?: string;
  index?: string;
  /** The conversation whose project holds the table's file. */
  itemContextId?: string;
  uiState: UIState;
}

export type CitationTable =
  | { status: 'table'; title: string; columns: CitationColumn[]; rows: CitationRow[] }
  /** `mayRetry`: another try may bring it. */
  | { status: 'failed'; text: string; mayRetry?: boolean };

/** What the service may write beside a CSV file, under the same name. */
interface ColumnDescription extends Pick<DataBlock, 'Headers'> {
  NewName?: string;
}

/** Fills short rows and cuts long ones, so that every value stays under its header. */
function fitRows(rows: string[][], width: number): string[][] {
  const count = rows.filter(({ length }) => length !== width).length;
  if (!count) return rows;
  console.warn(`CSV数据存在列数不一致的行: 期望${width}列, 但发现${count}行列数不匹配。将自动处理这些行。`);
  return rows.map((row) => Array.from({ length: width }, (_, index) => row[index] ?? ''));
}

async function readCsvTable(
  file: string,
  { title }: ReferenceItem,
  contextId: string | undefined,
): Promise<DataBlock> {
  const [csv, description] = await Promise.all([
    readTextFile(file, { contextId }),
    // Most files have none.
    readTextFile(file.replace(/\.csv$/i, '.json'), { contextId }).catch(() => '{}'),
  ]);
  const [names, ...rows] = parseCsvRows(csv);
  if (!rows.length) throw new Error('CSV data is empty or invalid');
  const { Headers, NewName }: ColumnDescription = JSON.parse(description);
  return {
    // Names in a file are plain text, whatever the description calls them.
    Headers:
      Headers?.map((header) =>
        header.DataType === 'composite' ? { ...header, DataType: 'string' } : header,
      ) ?? names.map((Name) => ({ Name })),
    Content: fitRows(rows, names.length),
    Question: NewName || title,
  };
}

/** Loads one table that an answer cites: from a file of its project, or from the answer itself. */
export async function loadCitationTable(
  owner: TableOwner | undefined,
  position: number,
): Promise<CitationTable> {
  if (!owner || !hasAnswerContent(owner.uiState)) {
    return { status: 'failed', text: translate('citedTable.unavailable') };
  }
  const sources: AnswerSources = getFirstComponentProps(owner.uiState, 'A2A.AnswerLinks');
  const reference = sources.refList?.[position];
  if (reference?.table) {
    try {
      const block = await readCsvTable(reference.table.url ?? '', reference, owner.itemContextId);
      return { status: 'table', title: block.Question ?? '', ...buildCitationTable(block)! };
    } catch (error) {
      console.error('[citation] table not loaded:', error);
      return { status: 'failed', text: translate('citedTable.failed'), mayRetry: true };
    }
  }
  const block = asList(sources.dataList)[position] as DataBlock | undefined;
  const table = block && buildCitationTable(block);
  const title = (owner.question ?? '') + (position || '');
  if (!table) return { status: 'failed', text: title };
  return { status: 'table', title: block.rawSentence || block.Question || title, ...table };
}
