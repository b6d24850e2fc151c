import { useEffect, useEffectEvent, useState } from 'react';
import { fileKind, primaryFileUrl } from '~/app/base/records/fileKinds';
import { resolveProjectFileUrl } from '~/app/net/projectFileUrl';
import { ResourceRepoProvider, useResourceRepo, useShareAllowed } from '~/chat/engine/item/answerContexts';
import { buildFilePreviewPayload } from '~/files/viewers/buildFilePreviewPayload';
import { translate } from '~/i18n/translate';
import { NativeSheet } from '~/ui/sheet/NativeSheet';
import type { AnswerStateRef, QuestionInfo } from '../../tree/AnswerRenderer';
import { StepPortal } from '../../tree/StepPortal';
import { useStepNote } from '../../tree/useStepNote';
import { ImagePreview } from './ImagePreview';
import type { TappedFile } from './useTextTaps';

interface TappedFileViewProps {
  file: TappedFile;
  itemContextId: string;
  fileScopeId: string;
  questionInfo: QuestionInfo;
  state?: AnswerStateRef;
  onClose: () => void;
}

/** Pictures open over the conversation, in the one place that it has for results. */
function PicturePanel({ file, itemContextId, questionInfo }: TappedFileViewProps) {
  const [noteId] = useState(
    () =>
      `enhanced-file-preview-${questionInfo.questionIndexID || 'default'}-inst-${Math.random().toString(36).slice(2, 10)}`,
  );
  const { visible, show } = useStepNote({ itemNoteId: noteId });
  const open = useEffectEvent(show);
  // A further tap on the same card opens it again.
  useEffect(() => {
    open();
  }, [file]);
  if (!visible) return null;
  return (
    <StepPortal>
      <ResourceRepoProvider
        originalUrl={file.originalUrl || file.url}
        resourceRepoId={questionInfo.resourceRepoId}
      >
        <div className="enhanced-file-preview-panel">
          <ImagePreview key={file.url} url={file.url} fileName={file.name} itemContextId={itemContextId} />
        </div>
      </ResourceRepoProvider>
    </StepPortal>
  );
}

function DetailsSheet({ file, fileScopeId, questionInfo, state, onClose }: TappedFileViewProps) {
  const shareAllowed = useShareAllowed();
  const resourceRepo = useResourceRepo();
  // Stays as it was when the file was tapped: the answer goes on growing behind the sheet.
  const [descriptor] = useState(() => {
    const url = resolveProjectFileUrl(primaryFileUrl(file.url), fileScopeId);
    const activeFile = { ...file, url, itemContextId: fileScopeId };
    const data = buildFilePreviewPayload(
      activeFile,
      questionInfo,
      state?.current,
      shareAllowed,
      resourceRepo,
    );
    return { type: 'present-file', title: translate('fileDetailsTitle'), data };
  });
  return <NativeSheet visible descriptor={descriptor} onClose={onClose} />;
}

export const TappedFileView = (props: TappedFileViewProps) =>
  fileKind(props.file.url) === 'image' ? (
    <PicturePanel {...props} />
  ) : (
    <DetailsSheet key={props.file.url} {...props} />
  );
