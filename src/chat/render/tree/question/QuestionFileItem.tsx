/*
 * Shows one file of a question as a button with icon, name, type and size, and decides where a tap
 * leads. A file that isReadHere accepts opens in a preview inside the page; others go through
 * useOpenQuestionFile. The picture loaded for a screenshot serves twice, as the icon and as what
 * the opener displays.
 */
import { Suspense, useState } from 'react';
import { isCloudLibraryAttachment } from '~/chat/engine/conversation/questionAttachments';
import { getBusinessFile } from '~/market/data/api/cloudFileApi';
import { AuthImage } from '~/ui/pictures/AuthImage';
import { lazyComponent } from '~/ui/lazyComponent';
import { useLoad, WHOLE_FILE } from '~/ui/load/useLoad';
import { FileTypeIcon } from './FileTypeIcon';
import './QuestionFileItem.css';
import { isImage, isUserFile, type QuestionFile, sizeLabelOf, typeLabelOf } from './questionFile';
import { useOpenQuestionFile } from './useOpenQuestionFile';

const UserAttachmentPreview = lazyComponent(() =>
  import('~/files/preview/UserAttachmentPreview').then((m) => m.UserAttachmentPreview),
);

/** The picture of a screenshot, which has no address of its own. */
function useSnapshot({ origin, fileLink, fileId, snapImgName, fileName }: QuestionFile): string | undefined {
  // Stays falsy for all but a screenshot without a link. The condition sits in the id and not
  // around useLoad, since a hook has to run on every render.
  const id = origin === 'snap' && !fileLink && fileId;
  const { data } = useLoad(id, () => getBusinessFile(`${id}`, snapImgName || fileName), WHOLE_FILE);
  return data ? `data:image/jpeg;base64,${data}` : undefined;
}

function FileIcon({ file, snapshot }: { file: QuestionFile; snapshot?: string }) {
  if (!isImage(file)) return <FileTypeIcon type={typeLabelOf(file)} />;
  if (file.origin !== 'snap' && file.fileLink) {
    return (
      <span className="doc-item__icon">
        <AuthImage src={file.fileLink} />
      </span>
    );
  }
  // Until the snapshot has arrived, or if it never does, an icon without a type stands in.
  return snapshot ? <img className="doc-item__icon" src={snapshot} alt="" /> : <FileTypeIcon type="" />;
}

/** Files that the application reads itself, since no host keeps them. */
const isReadHere = (file: QuestionFile) =>
  isCloudLibraryAttachment(file) ||
  file.messageTransport === 'zolt-files' ||
  (isUserFile(file) && !window.zlobject?.shellreq);

/** A file or document under its question. */
export function QuestionFileItem({ fileInfo }: { fileInfo: QuestionFile }) {
  const snapshot = useSnapshot(fileInfo);
  const open = useOpenQuestionFile(fileInfo, snapshot);
  // The preview is mounted only while this is true, so its code is first imported on a tap, and
  // closing it discards its state.
  const [isPreviewed, setIsPreviewed] = useState(false);
  return (
    <>
      <button
        type="button"
        className="doc-item"
        onClick={() => (isReadHere(fileInfo) ? setIsPreviewed(true) : open())}
      >
        <FileIcon file={fileInfo} snapshot={snapshot} />
        <span className="doc-item__about">
          <span className="doc-item__name">{fileInfo.name || fileInfo.fileName}</span>
          <span className="doc-item__details">
            {[typeLabelOf(fileInfo), sizeLabelOf(fileInfo)].filter(Boolean).join(' · ')}
          </span>
        </span>
      </button>
      {isPreviewed && (
        <Suspense>
          <UserAttachmentPreview info={fileInfo} onClose={() => setIsPreviewed(false)} />
        </Suspense>
      )}
    </>
  );
}
