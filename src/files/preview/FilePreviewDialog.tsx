import { useState } from 'react';
import { IconButton } from '~/ui/controls/IconButton';
import { useRouteAppHeader } from '~/ui/header/useRouteAppHeader';
import { ModalPage } from '~/ui/layer/ModalPage';
import { useModal } from '~/ui/layer/useModal';
import { useLoad, WHOLE_FILE } from '~/ui/load/useLoad';
import { ActionSheet } from '~/ui/sheet/ActionSheet';
import { showToast } from '~/ui/showToast';
import { cloudErrorText } from '../store/cloudErrorText';
import { formatEntrySize } from '../store/entryTexts';
import type { FileEntry } from '../store/FileEntry';
import { useHostBack } from '../useHostBack';
import { saveEntry } from '../transfer/saveEntry';
import { FilePreviewBody } from './FilePreviewBody';
import './FilePreviewDialog.css';
import { LibraryFailure } from './LibraryFailure';
import { type Preview, readPreview } from './readPreview';

export type EntryAction = 'chat' | 'rename' | 'move' | 'delete';

const ACTIONS: readonly { id: EntryAction; label: string; danger?: boolean }[] = [
  { id: 'chat', label: '添加到对话' },
  { id: 'rename', label: '重命名' },
  { id: 'move', label: '移动到…' },
  { id: 'delete', label: '删除', danger: true },
];

interface FilePreviewDialogProps {
  entry: FileEntry;
  /** "local": the entry brings its content along. */
  source: string;
  onClose: () => void;
  /** Without it the file can only be read and saved. */
  onAction?: (action: EntryAction) => void;
  closeLabel?: string;
}

/** One file of the library, over the screen that opened it. */
export function FilePreviewDialog({
  entry,
  source,
  onClose,
  onAction,
  closeLabel = '返回文件列表',
}: FilePreviewDialogProps) {
  const { name } = entry;
  const modal = useModal({ label: name, onClose });
  useRouteAppHeader({ title: name });
  const [hasMenu, setHasMenu] = useState(false);
  useHostBack(hasMenu, () => setHasMenu(false));
  const read = useLoad(
    `${source} ${entry.id} ${name}`,
    (signal) => readPreview(entry, source, signal),
    WHOLE_FILE,
  );
  const preview = read.status === 'ready' ? read.data : undefined;
  /** What was read but can't be shown stays at hand for a download. */
  const [unseen, setUnseen] = useState<{ of: Preview; text: string }>();
  const failure = unseen && unseen.of === preview ? new Error(unseen.text) : undefined;

  const download = () =>
    void saveEntry(entry, source, preview?.file).catch((error: unknown) => showToast(cloudErrorText(error)));
  const size = formatEntrySize(entry.size ?? preview?.file.size);
  const actions = [
    ...(onAction ? ACTIONS.map((action) => ({ ...action, onSelect: () => onAction(action.id) })) : []),
    ...(preview ? [{ id: 'download', label: '下载文件', onSelect: download }] : []),
    { id: 'info', label: '文件信息', onSelect: () => void showToast(`${name} · ${size}`) },
  ];

  return (
    <ModalPage {...modal} className="orvex-files__preview">
      <header className="orvex-files__preview-head">
        <IconButton icon="back" label={closeLabel} onClick={onClose} />
        <h1 title={name}>{name}</h1>
        <IconButton
          icon="more"
          label="文件更多操作"
          aria-haspopup="menu"
          aria-expanded={hasMenu}
          onClick={() => setHasMenu(true)}
        />
      </header>
      <div
        className={`orvex-files__preview-body${preview?.kind === 'pdf' ? ' orvex-files__preview-body--pdf' : ''}`}
      >
        {read.status === 'loading' && (
          <p className="orvex-files__note" role="status">
            正在读取文件…
          </p>
        )}
        {(read.status === 'failed' || failure) && (
          <LibraryFailure error={failure ?? (read.status === 'failed' && read.error)} onRetry={read.retry} />
        )}
        {preview && !failure && (
          <FilePreviewBody
            preview={preview}
            name={name}
            onDownload={download}
            onError={(text) => setUnseen({ of: preview, text })}
          />
        )}
      </div>
      <ActionSheet
        visible={hasMenu}
        title={name}
        over="previews"
        actions={actions}
        onClose={() => setHasMenu(false)}
      />
    </ModalPage>
  );
}
