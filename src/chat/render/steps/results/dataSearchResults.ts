/*
 * Turns the raw result of a data search into groups of files, ready for tabs. The entries are
 * unwrapped first, then each becomes a type with its titled files, and at last these are gathered
 * by type.
 */
import { recordOf } from '~/app/base/records/read';
import { translate } from '~/i18n/translate';
import { isText, readJson } from '../readJson';

/**
 * This order is also the order of the groups, whatever order the entries came in.
 */
const DATA_SEARCH_TYPES = ['dataquery', 'rag', 'web'] as const;
type DataSearchType = (typeof DATA_SEARCH_TYPES)[number];

/** One file that answers one question of a data search. */
export interface DataSearchItem {
  question: string;
  url: string;
}

export interface DataSearchGroup {
  type: DataSearchType;
  items: DataSearchItem[];
}

function entriesOf(result: unknown): unknown[] {
  const read = readJson(result);
  // The list is either the result itself or, as a value or JSON text, the `content` of a record.
  const entries = Array.isArray(read) ? read : readJson(recordOf(read).content);
  return Array.isArray(entries) ? entries : [];
}

/** The files that a data search found, by the kind of search; kinds without any are left out. */
export function dataSearchGroups(result: unknown): DataSearchGroup[] {
  const answers = entriesOf(result).map((entry, index) => {
    const { question, type, result: found } = recordOf(entry);
    const { files } = recordOf(readJson(found));
    const urls = (Array.isArray(files) ? files : []).filter(
      (url): url is string => isText(url) && url !== '',
    );
    // Counts from 1 over all entries, so the third entry without a question is number 3 even if it
    // is the first of its type.
    const title =
      isText(question) && question ? question : translate('a2a.steps.question', { position: index + 1 });
    return { type, items: urls.map((url) => ({ question: title, url })) };
  });
  return DATA_SEARCH_TYPES.map((type) => ({
    type,
    items: answers.flatMap((answer) => (answer.type === type ? answer.items : [])),
  })).filter(({ items }) => items.length > 0);
}
