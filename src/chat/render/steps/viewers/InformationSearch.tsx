import { useMemo, useState } from 'react';
import type { QuestionInfo } from '~/chat/render/tree/AnswerRenderer';
import { ArrowIcon } from '~/ui/chatIcons';
import { AnswerPart } from '../AnswerPart';
import { isRecord, readJson } from '../readJson';
import { RemoteContent } from './RemoteContent';
import { ViewerTitle } from './ViewerTitle';

/** Most of these files list documents, as an answer lists its sources; tools also keep other data in them. */
function SearchResult({ text }: { text: string }) {
  const content = useMemo(() => readJson(text), [text]);
  const isDocumentList = Array.isArray(content) && content.every((item) => isRecord(item) && item.text);
  if (isDocumentList) return <AnswerPart name="A2A.ReferenceList" suggestList={content} />;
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
  itemContextId?: string;
  _questionInfo?: QuestionInfo;
  /** The title folds the content away. */
  expandableCard?: boolean;
}

/** What a search found. */
export function InformationSearch({
  url = '',
  title,
  itemContextId,
  _questionInfo,
  expandableCard = false,
}: InformationSearchProps) {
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
          <ArrowIcon className="information-search-arrow" />
        </button>
      ) : (
        <ViewerTitle title={title} />
      )}
      {isOpen && (
        <RemoteContent url={url} contextId={itemContextId || _questionInfo?.itemContextId}>
          {(text) => <SearchResult text={text} />}
        </RemoteContent>
      )}
    </div>
  );
}
