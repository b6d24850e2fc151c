/*
 * Shows one delivered file and the menu of what can be done with it: open, save to the library,
 * download and share. Opening and saving are handed to the caller, while downloading and sharing
 * run here, one at a time, through `act`. What is possible depends on two separate facts, the
 * file's web address and its storage path, and either may be lacking. A finished share puts its
 * link into `shareUrl`, which opens the share sheet.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { fileExtension } from '~/app/base/records/fileKinds';
import { downloadFile } from '~/app/host/hostBridge';
import { saveAs } from '~/app/host/saveAs';
import { hasHostMember } from '~/app/host/zlobject';
import { nameToSave, saveTable } from '~/app/net/downloadAnswerFile';
import { checkFile, FileReadError, readFile } from '~/app/net/readFile';
import { FileShareSheet } from '~/chat/share/file/FileShareSheet';
import { createProjectFileShare, fileShareLink } from '~/chat/share/file/projectFileShare';
import { cloudFilePath } from '~/files/store/createCloudFilesApi';
import { translate } from '~/i18n/translate';
import { IconButton } from '~/ui/controls/IconButton';
import { ListRow } from '~/ui/controls/ListRow';
import { WorkListActionSheet } from '~/ui/sheet/WorkListActionSheet';
import { tellBeside } from '~/ui/tellBeside';
import { useBusyAction } from '~/ui/useBusyAction';
import { safeHttpUrl } from '../data/records/safeHttpUrl';
import type { Deliverable } from '../data/records/WorkRecords';
import { useWorkBlocked } from '../data/scope/workScope';
import { errorText } from '../frame/errorText';
import './DeliverableRow.css';
import { FileBadge } from './FileBadge';
import { extensionOf, fileFacts } from './fileFacts';
import type { LibrarySaveSource } from './SaveToLibraryDialog';
import { projectFilePath } from './storagePath';

interface DeliverableRowProps {
  file: Deliverable;
  projectId: string;
  onPreview: (file: { name: string; url: string }) => void;
  onSave: (source: LibrarySaveSource) => void;
}

/** Hosts fetch files by themselves. */
async function download(url: string, name: string): Promise<void> {
  const fileName = nameToSave(name, url);
  // `new URL` throws on an address it can't parse, and `act` shows that as an error. Addresses
  // that carry a user name or a password are refused before anything is fetched.
  const { username, password } = new URL(url);
  if (username || password) throw new Error(translate('work.invalidFileAddress'));
  // The host comes first, so a .csv file goes to it too where it has this member. Elsewhere tables
  // go through `saveTable`, and any other file is read here before it is saved.
  if (hasHostMember('downOrvexFile')) {
    // Checked beforehand, because the host's answer is merely tested for success and carries no
    // reason: a failed check stops here with its own error.
    await checkFile(url);
    if (!downloadFile({ fileName, url })) throw new Error(translate('work.downloadFailed'));
  } else if (fileExtension(fileName) === '.csv') await saveTable(url, fileName);
  else saveAs(await readFile(url), fileName);
}

/** A file that experts have delivered, with what can be done with it. */
export function DeliverableRow({ file, projectId, onPreview, onSave }: DeliverableRowProps) {
  const { t } = useTranslation();
  // Hides the menu even if it is open, without closing it: `isMenuOpen` keeps its value.
  const isBlocked = useWorkBlocked();
  const [isMenuOpen, setMenuOpen] = useState(false);
  const [error, setError] = useState('');
  const [shareUrl, setShareUrl] = useState('');
  const { busyId, run } = useBusyAction(() => setShareUrl(''));
  const name = file.name || t('work.unnamedFile');
  const url = safeHttpUrl(file.url);
  // A path of blanks counts as none, which disables saving and sharing.
  const storagePath = file.storage_path?.trim() ?? '';
  const preview = () => onPreview({ name, url });

  const act = <Result,>(
    id: string,
    action: () => Promise<Result>,
    failed: string,
    onSuccess?: (result: Result) => void,
  ) => {
    setError('');
    // A failed read is told with its status; other failures go through `errorText`, with the text
    // for this action at hand.
    const onError = tellBeside(setError, (failure) =>
      failure instanceof FileReadError
        ? t('work.downloadFailedStatus', { status: failure.status })
        : errorText(failure, failed),
    );
    void run(id, action, { onSuccess, onError });
  };
  // Takes two steps: the share is created for the stored file first, and the link is then built
  // from what that returns. Needs a storage path, which the menu makes sure of.
  const share = async () => {
    const target = { contextId: projectId, path: projectFilePath(storagePath), url: file.url ?? url };
    return fileShareLink(cloudFilePath(await createProjectFileShare(target), name), projectId);
  };
  const isBusy = busyId !== null;
  // While an action runs, this text takes the place of the file's facts in the row.
  const running = isBusy ? t(busyId === 'share' ? 'work.sharing' : 'work.downloading') : undefined;
  // Each action asks for what it needs: saving for the storage path, downloading for the address,
  // sharing for both. Download and share also wait while one of them is running, since they share
  // one busy state; opening and saving don't.
  const actions = [
    { id: 'open', label: t('work.openFile'), onSelect: preview },
    {
      id: 'save',
      label: t('work.saveToFileLibrary'),
      ariaLabel: t('work.saveNamedToLibrary', { name }),
      title: storagePath ? undefined : t('work.missingStoragePath'),
      disabled: !storagePath,
      onSelect: () => onSave({ projectId, storagePath, name }),
    },
    {
      id: 'download',
      label: t('work.download'),
      ariaLabel: t('work.downloadNamed', { name }),
      title: url ? undefined : t('work.missingFileLink'),
      disabled: !url || isBusy,
      onSelect: () => act('download', () => download(url, name), t('work.downloadFailed')),
    },
    {
      id: 'share',
      label: t('work.share'),
      ariaLabel: t('work.shareNamed', { name }),
      disabled: !url || !storagePath || isBusy,
      // The link goes straight into `setShareUrl`, and a link that isn't empty makes the sheet
      // visible.
      onSelect: () => act('share', share, t('fileShareFail'), setShareUrl),
    },
  ];
  return (
    <li className="orvex-work-deliverable">
      <ListRow
        picture={<FileBadge extension={extensionOf(name)} />}
        title={name}
        description={running ?? fileFacts(file)}
        aria-busy={isBusy}
        onClick={preview}
      />
      <IconButton
        icon="more"
        label={t('work.moreFileActionsNamed', { name })}
        className="orvex-work-deliverable__more"
        onClick={() => setMenuOpen(true)}
      />
      {error && (
        <p className="orvex-work-deliverable__error" role="alert">
          {error}
        </p>
      )}
      {isMenuOpen && !isBlocked && (
        <WorkListActionSheet title={name} actions={actions} onClose={() => setMenuOpen(false)} />
      )}
      <FileShareSheet
        visible={shareUrl !== ''}
        shareUrl={shareUrl}
        fileName={name}
        onClose={() => setShareUrl('')}
      />
    </li>
  );
}
