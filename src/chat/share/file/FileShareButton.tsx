import { useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useResourceRepo, useShareAllowed } from '~/chat/engine/item/answerContexts';
import { cloudFilePath } from '~/files/store/createCloudFilesApi';
import { IconButton } from '~/ui/controls/IconButton';
import { showToast } from '~/ui/showToast';
import { useBusyAction } from '~/ui/useBusyAction';
import { FileShareSheet } from './FileShareSheet';
import { createProjectFileShare, fileShareLink, resolveFileShareTarget } from './projectFileShare';

interface FileShareButtonProps {
  /** As the viewer was given it. */
  url: string;
  fileName?: string;
  itemContextId?: string;
}

/** Publishes the file of an answer and offers its link. Absent where sharing isn't wanted, or the file isn't ours. */
export function FileShareButton({ url, fileName = '', itemContextId }: FileShareButtonProps) {
  const { t } = useTranslation();
  const isAllowed = useShareAllowed();
  const repo = useResourceRepo();
  const [isOpen, setIsOpen] = useState(false);
  const { busyId, run } = useBusyAction(() => setIsOpen(false));
  const [link, setLink] = useState('');
  const target = useMemo(
    () => resolveFileShareTarget({ ...repo, url, itemContextId }),
    [repo, url, itemContextId],
  );
  if (!isAllowed || repo.hideFileShare || !target) return null;

  // Its ending tells the reader's page what it is; a title may lack one.
  const name = target.path.slice(target.path.lastIndexOf('/') + 1);
  const share = async () => {
    const id = await createProjectFileShare(target);
    return fileShareLink(cloudFilePath(id, name), target.contextId);
  };
  return (
    <>
      <IconButton
        icon="share"
        label={t('fileShareButtonLabel')}
        aria-busy={busyId !== null}
        onClick={() =>
          void run('share', share, {
            onSuccess: (made) => {
              setLink(made);
              setIsOpen(true);
            },
            onError: () => void showToast(t('fileShareFail'), { icon: 'fail', duration: 2000 }),
          })
        }
      />
      <FileShareSheet
        visible={isOpen}
        onClose={() => setIsOpen(false)}
        shareUrl={link}
        fileName={fileName || name}
      />
    </>
  );
}
