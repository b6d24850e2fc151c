import { ReferenceSourceType } from '~/chat/engine/conversation/conversationConstants';
import { type AnswerSources, asList, normalizeCitationSources, TABLE_SOURCE_TYPE } from './citationSources';
import { isReportAllowed, type ReferenceItem } from './ReferenceItem';

/** A table that the answer computed. */
export interface TableSource extends ReferenceItem {
  /** Its position among the answer's sources, by which citations name it. */
  uuid?: number;
  question?: string;
  /** What the list shows. */
  tbQuestion?: string;
}

const { QELM, NEWS, ANN, YQ, DEEPDATA } = ReferenceSourceType;
const LISTED_TYPES: readonly unknown[] = [QELM, NEWS, ANN, YQ, DEEPDATA];

const isShown = ({ traceFlag }: ReferenceItem) => traceFlag === '1';

/** The tables behind an answer. Newer answers name them among their numbered sources. */
export const listedTables = ({ refList, dataList }: AnswerSources): TableSource[] =>
  asList(refList ?? dataList)
    .map((item, uuid): TableSource => ({ ...(item as ReferenceItem), uuid }))
    .filter((item) => isShown(item) && (!refList || item.type === TABLE_SOURCE_TYPE))
    .map((item) => {
      const title = item.rawSentence || item.Question || item.table?.title;
      return { ...item, title, tbQuestion: title };
    });

/** The documents behind an answer that its reader may open, each once. */
export function listedDocuments({ suggestList }: AnswerSources): ReferenceItem[] {
  const documents = asList(suggestList).filter(Boolean) as ReferenceItem[];
  const listed = normalizeCitationSources(documents).filter(
    (item) => LISTED_TYPES.includes(item.type) && isShown(item) && isReportAllowed(item),
  );
  const ids = listed.map(({ docIdEncry }) => docIdEncry);
  return listed.filter((_item, index) => !ids[index] || ids.indexOf(ids[index]) === index);
}
