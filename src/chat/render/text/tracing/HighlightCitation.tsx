import { type RefObject, useState } from 'react';
import { createPortal } from 'react-dom';
import { useLatest } from '~/app/net/useLatest';
import type { ReferenceItem } from '../sources/ReferenceItem';
import { translate } from '~/i18n/translate';
import { Icon } from '~/ui/icons/Icon';
import { Button } from '~/ui/controls/Button';
import { showToast } from '~/ui/showToast';
import { BottomSheet } from '~/ui/sheet/BottomSheet';
import { SheetHeading } from '~/ui/sheet/SheetHeading';
import { type CitationResult, requestCitation } from './citationApi';
import './HighlightCitation.css';
import { TracedPassages } from './TracedPassages';
import { useSelectedPassage } from './useSelectedPassage';

/** In UTF-16 units. */
const MAX_LENGTH = 1000;

const showFailure = (content: string) => void showToast(content, { icon: 'fail', duration: 2000 });

interface HighlightCitationProps {
  /** Holds the document's text. */
  containerRef: RefObject<HTMLElement | null>;
  threadId?: string;
  taskId?: string;
  /** The answer's sources, for a service that names none itself. */
  refFiles?: ReferenceItem[];
  enabled: boolean;
}

/** Shows the sources behind the passage that the reader selects in a document. */
export function HighlightCitation({
  containerRef,
  threadId,
  taskId,
  refFiles,
  enabled,
}: HighlightCitationProps) {
  const [isOpen, setIsOpen] = useState(false);
  const { passage, forget } = useSelectedPassage(containerRef, { enabled, isInUse: isOpen });
  const [result, setResult] = useState<CitationResult | null>(null);
  const latest = useLatest();

  const trace = async (content: string) => {
    if (content.length > MAX_LENGTH) return showFailure(translate('citation_highlight_length_limit'));
    const isLatest = latest();
    setResult(null);
    setIsOpen(true);
    const found = await requestCitation({
      mode: 'text',
      thread_id: threadId || 'unknown',
      task_id: taskId || 'unknown',
      content,
    }).catch((): CitationResult => ({ ok: false }));
    if (!isLatest()) return;
    if (found.ok === false) {
      setIsOpen(false);
      showFailure(found.message || translate('citation_highlight_failed'));
    } else setResult(found);
  };

  const close = () => {
    // What is still on its way comes too late.
    latest();
    setIsOpen(false);
    forget();
  };

  return (
    <>
      {passage &&
        !isOpen &&
        // Inside a sheet, which is moved into place, "fixed" would count from the sheet's corner.
        createPortal(
          <div
            className="orvex-highlight-citation-fab"
            // Whole on the screen, also for the first word of a line.
            style={{
              top: `min(${passage.top}px, calc(100vh - 60px))`,
              left: `clamp(80px, ${passage.left}px, calc(100vw - 80px))`,
            }}
            onPointerDown={(event) => event.preventDefault()}
            onMouseDown={(event) => event.preventDefault()}
          >
            <Button kind="filled" onClick={() => trace(passage.text)}>
              <Icon name="quote" size={18} />
              {translate('citation_highlight_button')}
            </Button>
          </div>,
          document.body,
        )}
      <BottomSheet
        title={translate('citation_highlight_title')}
        className="orvex-highlight-citation-popup"
        panelClassName="orvex-highlight-citation-panel"
        over="previews"
        visible={isOpen}
        onClose={close}
      >
        <SheetHeading
          title={translate('citation_highlight_title')}
          closeLabel={translate('sheet.close')}
          onClose={close}
          rowClassName="orvex-highlight-citation-header"
        />
        <div className="orvex-highlight-citation-body">
          {result ? (
            <TracedPassages
              traced={(result.zolt_cites ?? []).flatMap(({ traced }) => traced ?? [])}
              sources={result.evidences ?? refFiles ?? []}
            />
          ) : (
            <p className="orvex-highlight-citation-status" role="status">
              {translate('citation_highlight_loading')}
            </p>
          )}
        </div>
      </BottomSheet>
    </>
  );
}
