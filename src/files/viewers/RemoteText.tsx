/*
 * Shows a text file as plain text or as markdown, and lets the statements of a markdown file be
 * traced to the answer's sources. The resolved address feeds the content loader, the download and
 * the identity under which citations are requested. Citations flow from the hook into the markdown
 * part as its cite list. The notices and the highlighting work on the same container element,
 * which wraps the loaded text.
 */
import { useRef } from 'react';
import { useTranslation } from 'react-i18next';
import { fileNameFromUrl, rewritePelmoResourceUrl } from '~/app/base/records/dataHelpers';
import { fileExtension } from '~/app/base/records/fileKinds';
import { PRODUCT_ORIGIN } from '~/app/base/settings';
import { downloadFile } from '~/app/host/hostBridge';
import { resolveProjectFileUrl, toAbsoluteUrl, withFileAccessParams } from '~/app/net/projectFileUrl';
import { getFirstComponentProps, type UIState } from '~/chat/engine/protocol/UIState';
import { AnswerPart } from '~/chat/render/steps/AnswerPart';
import { RemoteContent } from '~/chat/render/steps/viewers/RemoteContent';
import { FileShareButton } from '~/chat/share/file/FileShareButton';
import { DocumentToolbar } from '~/chat/render/text/document/DocumentToolbar';
import type { ReferenceItem } from '~/chat/render/text/sources/ReferenceItem';
import { FullTextCitationButton } from '~/chat/render/text/tracing/FullTextCitationButton';
import { HighlightCitation } from '~/chat/render/text/tracing/HighlightCitation';
import { useFileCitation } from '~/chat/render/text/tracing/useFileCitation';
import type { QuestionInfo } from '~/chat/render/tree/AnswerRenderer';
import { useAnswerState } from '~/chat/render/tree/useAnswerState';
import { IconButton } from '~/ui/controls/IconButton';
import './RemoteText.css';
import { useTraceNotices } from './useTraceNotices';

/**
 * Anything outside these is drawn as markdown, even with an unknown extension, but just the
 * markdown extensions below can be traced.
 */
const PLAIN_KINDS = ['.txt', '.json', '.js'];
const MARKDOWN_KINDS = ['.md', '.markdown'];

/**
 * Turns {"a":1} into three lines with the member indented by two spaces.
 */
function indented(json: string): string {
  try {
    return JSON.stringify(JSON.parse(json), null, 2);
  } catch {
    // Text that doesn't parse, such as a file cut short, is shown as it is.
    return json;
  }
}

interface RemoteTextProps {
  /** As the agent wrote it. */
  url: string;
  title?: string;
  itemContextId?: string;
  _questionInfo?: QuestionInfo;
  /** The answer that the file belongs to; its sources are what the file's statements are traced to. */
  _state?: UIState;
  showToolbar?: boolean;
  showFileActions?: boolean;
  /** Without a ground of its own under plain text. */
  plainTextBare?: boolean;
}

/** Shows a text file of an answer; the statements of a markdown file can be traced to their sources. */
export function RemoteText({
  url,
  title = fileNameFromUrl(url, 'document.md'),
  itemContextId,
  _questionInfo,
  _state = {},
  showToolbar = true,
  showFileActions = true,
  plainTextBare = false,
}: RemoteTextProps) {
  const { t } = useTranslation();
  const container = useRef<HTMLDivElement>(null);
  const { answer } = useAnswerState(_state);

  // An empty itemContextId falls through to the question's, too.
  const contextId = itemContextId || _questionInfo?.itemContextId;
  const taskId = _questionInfo?.taskId ?? '';
  // Read from the title, not from the url. A title without an extension therefore turns tracing
  // off, even if the url ends in ".md".
  const extension = fileExtension(title);
  const canTrace = MARKDOWN_KINDS.includes(extension);
  // The order counts: the path is first resolved against its context, then rewritten if it is a
  // resource address, and made absolute last.
  const file = toAbsoluteUrl(rewritePelmoResourceUrl(resolveProjectFileUrl(url, contextId)));
  // Splits off the origin and drops the fragment, so the citation's fileUri lies under the
  // product's origin whichever host serves the file. "/a/b.md?v=2#top" keeps "/a/b.md?v=2".
  const { pathname, search } = new URL(file, PRODUCT_ORIGIN);
  // An answer without such a component has no sources, and the list is empty.
  const { refList = [] } = getFirstComponentProps(_state, 'A2A.AnswerLinks') as { refList?: ReferenceItem[] };
  // A single source with an evidence_id empties the whole list given here, while the highlighting
  // below still gets all of them. Without a taskId the hook is disabled, although the citation
  // button still shows for markdown.
  const citation = useFileCitation({
    fileUri: PRODUCT_ORIGIN + pathname + search,
    threadId: contextId,
    taskId,
    // Sources that are evidence already would only be traced to themselves.
    refFiles: refList.some((source) => 'evidence_id' in source) ? [] : refList,
    enabled: canTrace && !!taskId,
  });
  const { expectTrace, guide } = useTraceNotices(citation, container);

  // Called by RemoteContent with the loaded text. Empty text gets a note before its kind is looked
  // at, so an empty JSON file isn't parsed.
  const draw = (text: string) => {
    if (!text) return <p className="PresentFiles-textStatus">{t('no_data')}</p>;
    if (PLAIN_KINDS.includes(extension)) {
      // Drops the card just for .txt; JSON and scripts keep it even when plainTextBare is set.
      const isBare = plainTextBare && extension === '.txt';
      return (
        <pre className={`PresentFiles-plainText${isBare ? '' : ' is-card'}`}>
          {extension === '.json' ? indented(text) : text}
        </pre>
      );
    }
    const { zoltCites: citeList } = citation;
    return (
      <AnswerPart
        name="A2A.Markdown"
        text={text}
        citeList={citeList}
        hasLineEnds={false}
        _questionInfo={_questionInfo}
        _state={answer}
      />
    );
  };
  // The download address gets its access parameters at the click, while the loader and the
  // citation work with the address without them. The toolbar may be hidden, but the text and its
  // highlighting stay.
  return (
    <div className="PresentFiles-text">
      {showToolbar && (
        <DocumentToolbar
          title={title}
          showDownload={showFileActions}
          onDownload={() => downloadFile({ fileName: title, url: withFileAccessParams(file) })}
          shareSlot={
            showFileActions && <FileShareButton url={url} fileName={title} itemContextId={contextId} />
          }
          citationSlot={
            canTrace && (
              <FullTextCitationButton
                status={citation.status}
                isStarting={citation.isStarting}
                onStart={() => {
                  // Called before the trace starts, so the notices are already waiting for its
                  // outcome when the status changes.
                  expectTrace();
                  void citation.startCitation();
                }}
              />
            )
          }
        />
      )}
      {guide && (
        <p className="PresentFiles-traceGuide" role="status">
          {t('citation_trace_guide')}
          <IconButton icon="close" label={t('sheet.close')} onClick={guide.close} />
        </p>
      )}
      <div ref={container} className="PresentFiles-textViewer">
        <RemoteContent url={file} failure="Load text failed: ">
          {draw}
        </RemoteContent>
      </div>
      <HighlightCitation
        containerRef={container}
        threadId={contextId}
        taskId={taskId}
        refFiles={refList}
        enabled={canTrace}
      />
    </div>
  );
}
