import { useState } from 'react';
import { fileKind, primaryFileUrl } from '~/app/base/records/fileKinds';
import { resolveProjectFileUrl } from '~/app/net/projectFileUrl';
import { ResourceRepoProvider, useResourceRepo, useShareAllowed } from '~/chat/engine/item/answerContexts';
import { buildFilePreviewPayload } from '~/files/viewers/buildFilePreviewPayload';
import { translate } from '~/i18n/translate';
import { NativeSheet } from '~/ui/sheet/NativeSheet';
import type { AnswerStateRef, QuestionInfo } from '../../tree/AnswerRenderer';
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

export function TappedFileView(props: TappedFileViewProps) {
  const { file, itemContextId, questionInfo, onClose } = props;
  if (fileKind(file.url) !== 'image') return <DetailsSheet key={file.url} {...props} />;
  return (
    <ResourceRepoProvider
      originalUrl={file.originalUrl || file.url}
      resourceRepoId={questionInfo.resourceRepoId}
    >
      <ImagePreview url={file.url} fileName={file.name} itemContextId={itemContextId} onClose={onClose} />
    </ResourceRepoProvider>
  );
}
