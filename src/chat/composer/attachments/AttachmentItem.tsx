/*
 * Shows one attachment of the question being written, either as a picture tile or as a row with
 * icon, name and details. The incoming value is split into the file's record and its progress; the
 * record decides how it looks and opens, the progress which spinner, error or retry is shown. A
 * tap on the item goes through openFile, which may hand the file to the host or ask for the
 * preview kept in local state. Removing is left to the parent.
 */
import { Suspense, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useDispatch } from 'react-redux';
import { openOrvexBox } from '~/app/host/navigation/openInHost';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import {
  attachmentRecord,
  type AttachmentRecord,
  type AttachmentTask,
  type ChatAttachment,
  type ChatDoc,
} from '~/chat/engine/conversation/ChatAttachment';
import { isCloudLibraryAttachment } from '~/chat/engine/conversation/questionAttachments';
import { attachRemakeBoard } from '~/chat/session/attachRemakeBoard';
import { FileTypeIcon } from '~/chat/render/tree/question/FileTypeIcon';
import '~/chat/render/tree/question/QuestionFileItem.css';
import { isImage, isUserFile, sizeLabelOf, typeLabelOf } from '~/chat/render/tree/question/questionFile';
import { asPicture, openDocument } from '~/chat/render/tree/question/useOpenQuestionFile';
import { Icon } from '~/ui/icons/Icon';
import { AuthImage } from '~/ui/pictures/AuthImage';
import { lazyComponent } from '~/ui/lazyComponent';
import './AttachmentItem.css';

/**
 * Imported on demand, so the preview's code is not part of this module; whatever renders it needs
 * a Suspense around it.
 */
const UserAttachmentPreview = lazyComponent(() =>
  import('~/files/preview/UserAttachmentPreview').then((m) => m.UserAttachmentPreview),
);
const LinkHtmlPreview = lazyComponent(() =>
  import('~/links/preview/LinkHtmlPreview').then((m) => m.LinkHtmlPreview),
);

/**
 * The part of a task that may be missing: a bare record has none, and the component then makes one
 * up.
 */
type Progress = Omit<AttachmentTask, 'file'>;
type Translate = (key: string) => string;

const isBrowserUpload = ({ uploadTransport }: AttachmentRecord) => uploadTransport === 'aggregation';

/**
 * The order of checks matters: an error wins over loading, and a file that is neither gives an
 * empty text. An upload by the browser at 40 shows the uploading text with "40%"; while it still
 * waits, or with another transport, the parsing text appears without a number.
 */
function statusText(file: AttachmentRecord, progress: Progress, t: Translate): string {
  const { loading, error, onlyImage, status, percent = 0 } = progress;
  // The record's own message comes first. As an empty one counts as none, the general text steps
  // in for it too.
  if (error) return file.errorMessage || t(onlyImage ? 'FileUploadFailed' : 'FileParseFailed');
  if (!loading) return '';
  return isBrowserUpload(file) && status !== 'waiting'
    ? `${t('ChatFileUploading')} ${percent}%`
    : t('FileParsing');
}

/**
 * Shared by both looks, with the class name placing it on the picture or on the icon. An error
 * hides the spinner even if loading is still set.
 */
function StatusOverlay({ loading, error, className }: Progress & { className: string }) {
  const { t } = useTranslation();
  if (!loading && !error) return null;
  return (
    <span className={className}>
      {error ? (
        <svg viewBox="0 0 20 20" role="img" aria-label={t('FileUploadFailed')}>
          <path d="M10 5v6M10 14.4v.1" />
        </svg>
      ) : (
        <span className="composer-attachment__spinner" />
      )}
    </span>
  );
}

/** Where an attachment is shown: in the host, on a page of the terminal, or here. */
function openFile(file: AttachmentRecord, preview: () => void): void {
  // Comes first because these files open in the preview even inside the host. Of the rest, a typed
  // file that is neither the user's own nor an image goes to openDocument, and only then does the
  // presence of the host's shellreq decide between its box and the preview.
  if (isCloudLibraryAttachment(file) || file.messageTransport === 'zolt-files') preview();
  else if (file.type && !isUserFile(file) && !isImage(file)) openDocument(file);
  else if (window.zlobject?.shellreq) openOrvexBox(isImage(file) ? asPicture(file) : file);
  else preview();
}

interface AttachmentItemProps {
  /** An attachment, or the whole state when it holds a single file. */
  initFile: ChatAttachment | ChatDoc;
  /**
   * Called from a timer after the tap, not within the click itself.
   */
  onCancel: () => void;
}

/** An attachment of the next question, with how far it is. */
export function AttachmentItem({ initFile, onCancel }: AttachmentItemProps) {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const [isPreviewed, setIsPreviewed] = useState(false);
  const file = attachmentRecord(initFile as ChatAttachment);
  // A bare record came with a conversation's history.
  const progress: Progress = 'file' in initFile ? (initFile as AttachmentTask) : { fulfilled: true };
  // For a bare record only fulfilled is set, so it shows its details at once, with no error, retry
  // or page.
  const { error, fulfilled, onlyImage, pageUrl } = progress;
  const name = file.name || file.fileName || '';
  // Either sign is enough, so a task marked onlyImage is a tile whatever its record says.
  const isTile = onlyImage || isImage(file);
  // One of the three is enough to open the file; until then the button is disabled, but the one
  // for removing still works.
  const isStored = !!(file.fileId || file.docId || file.fileLink);
  const retry = () => {
    // An attachment made from a page is built again from its address, and the ending is cut from
    // the name: "report.html" is passed on as "report". Any other file goes back to the store as
    // the same record with its error cleared, so the user needn't choose it again.
    if (pageUrl) void attachRemakeBoard({ previewUrl: pageUrl, name: name.replace(/\.html$/, '') });
    else
      dispatch(a2aActions.setChatDoc({ init: true, loading: false, file, error: false, fulfilled: false }));
  };

  // Opening, retrying and removing are sibling buttons, as a button can't hold another one. A
  // failed tile shows only the overlay; a failed row also gets a retry button, or just a request
  // to choose the file again if the browser uploaded it and no page is behind it. The page's small
  // preview is inert, so clicks and focus can't land in it. Empty details are filtered out: a type
  // "PDF" and a size "2 MB" give "PDF · 2 MB", and without a size just "PDF".
  return (
    <div
      className={`doc-item composer-attachment ${isTile ? 'doc-item--image-preview' : ''} ${error ? 'is-failed' : ''}`}
    >
      <button
        type="button"
        className="composer-attachment__open"
        disabled={!isStored}
        aria-label={isTile ? name : undefined}
        onClick={() => openFile(file, () => setIsPreviewed(true))}
      >
        {isTile ? (
          <>
            {file.fileLink && <AuthImage src={file.fileLink} />}
            <StatusOverlay {...progress} className="composer-image-status" />
          </>
        ) : (
          <>
            <span className="composer-attachment__icon">
              <FileTypeIcon type={typeLabelOf(file)} />
              <StatusOverlay {...progress} className="composer-attachment__status" />
            </span>
            <span className="doc-item__about">
              <span className="doc-item__name doc-title">{name}</span>
              <span className="doc-item__details doc-relate">
                {fulfilled
                  ? [typeLabelOf(file), sizeLabelOf(file)].filter(Boolean).join(' · ')
                  : statusText(file, progress, t)}
              </span>
            </span>
          </>
        )}
      </button>
      {pageUrl && (
        <div className="composer-attachment__page" inert>
          <Suspense>
            <LinkHtmlPreview compact url={pageUrl} />
          </Suspense>
        </div>
      )}
      {!isTile && error && (
        <span className="re-upload">
          {isBrowserUpload(file) && !pageUrl ? (
            t('ChatFileReselect')
          ) : (
            <button type="button" onClick={retry}>
              {t(pageUrl ? 'Retry' : 'FileParseRetry')}
            </button>
          )}
        </span>
      )}
      <button
        type="button"
        className={isTile ? 'composer-image-remove' : 'close-icon'}
        aria-label={t(isTile ? 'composer.removeImage' : 'composer.removeFile')}
        // The item may only vanish when everybody has heard of the tap.
        onClick={() => setTimeout(onCancel)}
      >
        <Icon name="close" />
      </button>
      {isPreviewed && (
        <Suspense>
          <UserAttachmentPreview info={file} onClose={() => setIsPreviewed(false)} />
        </Suspense>
      )}
    </div>
  );
}
