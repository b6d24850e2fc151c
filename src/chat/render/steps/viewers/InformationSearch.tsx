/*
 * Shows a search result file under a title that may fold it away. `RemoteContent` loads the text,
 * and `SearchResult` then decides by its shape how to draw it: a list of documents as sources,
 * other JSON indented, and anything else as it came.
 */
import { useMemo, useState } from 'react';
import { isRecord } from '~/app/base/records/read';
import type { QuestionInfo } from '~/chat/render/tree/AnswerRenderer';
import type { ReferenceItem } from '~/chat/render/text/sources/ReferenceItem';
import { ReferenceItems } from '~/chat/render/text/sources/ReferenceList';
import { Icon } from '~/ui/icons/Icon';
import { isText, readJson } from '../readJson';
import { RemoteContent } from './RemoteContent';
import { ViewerTitle } from './ViewerTitle';

/**
 * Every entry must be a record with text; one that isn't sends the whole file to the plain view.
 * An empty list passes and is drawn as a list without documents.
 */
const isDocumentList = (content: unknown): content is ReferenceItem[] =>
  Array.isArray(content) && content.every((item) => isRecord(item) && isText(item.text));

/** Most of these files list documents, as an answer lists its sources; tools also keep other data in them. */
function SearchResult({ text }: { text: string }) {
  // Parsed once per text, so redrawing doesn't read a long file again. Undefined means that the
  // text is no JSON, and then the text itself is shown.
  const content = useMemo(() => readJson(text), [text]);
  if (isDocumentList(content)) return <ReferenceItems suggest={content} />;
  return (
    <pre className="information-search-data">
      {content === undefined ? text : JSON.stringify(content, null, 2)}
    </pre>
  );
}

interface InformationSearchProps {
  /** Of a JSON file. */
  url?: string;
  title?: string;
  /**
   * Goes before the conversation named by the question when the file is looked up.
   */
  itemContextId?: string;
  /**
   * Passed on to the loader, which keeps waiting for an address while the task is unsettled.
   */
  taskState?: string;
  _questionInfo?: QuestionInfo;
  /** The title folds the content away. */
  expandableCard?: boolean;
}

/** What a search found. */
export function InformationSearch({
  url = '',
  title,
  itemContextId,
  taskState,
  _questionInfo,
  expandableCard = false,
}: InformationSearchProps) {
  // Starts open. Folding removes `RemoteContent` along with the text it holds, so unfolding starts
  // a new load.
  const [isOpen, setIsOpen] = useState(true);
  return (
    <div className="remote-viewer">
      {expandableCard ? (
        <button
          type="button"
          className="remote-viewer-header information-search-fold"
          aria-expanded={isOpen}
          onClick={() => setIsOpen(!isOpen)}
        >
          <span className="remote-viewer-title">{title}</span>
          <Icon name="down" className="information-search-arrow" />
        </button>
      ) : (
        <ViewerTitle title={title} />
      )}
      {isOpen && (
        <RemoteContent
          url={url}
          taskState={taskState}
          contextId={itemContextId || _questionInfo?.itemContextId}
        >
          {(text) => <SearchResult text={text} />}
        </RemoteContent>
      )}
    </div>
  );
}
