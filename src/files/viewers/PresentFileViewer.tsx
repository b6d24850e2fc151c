/*
 * Fills the preview sheet with one file, in a viewer if its kind is known and otherwise as a panel
 * with ways to open it elsewhere. The payload carries the sharing permission and the repository
 * context along, and both are provided again here for the components below. The kind alone decides
 * between the two branches.
 */
import { useTranslation } from 'react-i18next';
import { fileKind } from '~/app/base/records/fileKinds';
import { safeOpen } from '~/app/host/navigation/safeOpen';
import { downloadWithNotice } from '~/ui/downloadWithNotice';
import { resolveProjectFileUrl } from '~/app/net/projectFileUrl';
import { ResourceRepoProvider, ShareAllowedContext } from '~/chat/engine/item/answerContexts';
import { LazyBoundary } from '~/chat/render/steps/LazyBoundary';
import { StatusPanel } from '~/ui/StatusPanel';
import type { ActiveFile, FilePreviewPayload } from './buildFilePreviewPayload';
import { FileViewer } from './FileViewer';

/** A file that nothing here can show: its name, and the two ways to see it elsewhere. */
function UnseenFile({ name, url, itemContextId }: ActiveFile) {
  const { t } = useTranslation();
  // Opening and downloading share this one resolved address.
  const address = resolveProjectFileUrl(url, itemContextId);
  const download = () => {
    downloadWithNotice(address, name);
  };
  return (
    <StatusPanel
      title={name}
      text={t('a2a_present_files_preview_unavailable')}
      actions={[
        { label: t('a2a_present_files_open_external'), onClick: () => void safeOpen(address) },
        { label: t('a2a_present_files_download'), onClick: download, primary: true },
      ]}
    />
  );
}

/** The body of the sheet that shows one file of an answer. */
export function PresentFileViewer({
  activeFile,
  _questionInfo,
  _state,
  shareAllowed = true,
  shareContext,
}: FilePreviewPayload) {
  const { url, name: title, path, itemContextId } = activeFile;
  // The first of the three that isn't empty decides alone. With an empty url and path, a title of
  // "notes.md" is what the kind is read from; with a url that tells no kind, the title is not
  // asked.
  const kind = fileKind(url || path || title);
  // The providers enclose both branches, so whatever is drawn sees the same sharing rules. The
  // boundary sits inside them, around viewers whose code may still have to load.
  return (
    <ShareAllowedContext value={shareAllowed}>
      <ResourceRepoProvider {...shareContext}>
        <LazyBoundary>
          {kind ? (
            <FileViewer
              kind={kind}
              url={url}
              title={title}
              itemContextId={itemContextId}
              _questionInfo={_questionInfo}
              _state={_state}
            />
          ) : (
            <UnseenFile {...activeFile} />
          )}
        </LazyBoundary>
      </ResourceRepoProvider>
    </ShareAllowedContext>
  );
}
