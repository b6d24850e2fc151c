import { useTranslation } from 'react-i18next';
import { fileKind } from '~/app/base/records/fileKinds';
import { safeOpen } from '~/app/host/navigation/safeOpen';
import { IconButton } from '~/ui/controls/IconButton';
import { useModal } from '~/ui/layer/useModal';
import { lazyComponent } from '~/ui/lazyComponent';
import { LazyPart } from '~/ui/load/LazyPart';
import { LoadState } from '~/ui/load/LoadState';
import { StatusPanel } from '~/ui/StatusPanel';
import { useFreePlace } from './useFreePlace';
import './WorkFilePreview.css';

const FileViewer = lazyComponent(() => import('~/files/viewers/FileViewer').then((m) => m.FileViewer));

interface WorkFilePreviewProps {
  /** Without an address there is nothing to show. */
  file: { name: string; url: string };
  onClose: () => void;
}

/**
 * A file of a project, between the screen's header and its message box. Put it before the box: what stands behind a
 * dialog in the document stays in use, so that one can write about what one reads.
 */
export function WorkFilePreview({ file, onClose }: WorkFilePreviewProps) {
  const { t } = useTranslation();
  const modal = useModal({ label: t('work.previewNamed', { name: file.name || t('work.file') }), onClose });
  const place = useFreePlace(modal.ref);
  const { name, url } = file;
  const kind = url ? (fileKind(name) ?? fileKind(url)) : null;
  const opening = <LoadState of={{ status: 'loading', retry: onClose }} waiting={t('work.openingFile')} />;
  const open = { label: t('work.openFile'), onClick: () => void safeOpen(url), primary: true };
  return (
    <section {...modal} className="orvex-work-preview" style={place}>
      <header className="orvex-work-preview__head">
        <h2>{name || t('work.filePreview')}</h2>
        <IconButton icon="close" label={t('work.close')} onClick={onClose} />
      </header>
      <div className="orvex-work-preview__body">
        {kind ? (
          <LazyPart placeholder={opening}>
            <FileViewer kind={kind} url={url} title={name} showToolbar={false} plainTextBare />
          </LazyPart>
        ) : (
          <StatusPanel title={t('work.inlinePreviewUnsupported')} actions={url ? [open] : []} />
        )}
      </div>
    </section>
  );
}
