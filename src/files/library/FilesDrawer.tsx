import { Button } from '~/ui/controls/Button';
import { IconButton } from '~/ui/controls/IconButton';
import { ListRow } from '~/ui/controls/ListRow';
import { useModal } from '~/ui/layer/useModal';
import { useLoad } from '~/ui/load/useLoad';
import { LibraryFailure } from '../preview/LibraryFailure';
import { isDirectoryEntry, sortEntries } from '../store/FileEntry';
import './FilesDrawer.css';
import { FolderIcon } from './FolderIcon';
import type { FolderChoice } from './libraryAddress';
import { libraryOf, type LibrarySource } from './libraryOf';

interface FilesDrawerProps {
  source: LibrarySource;
  /** The folder on the screen behind. */
  path: string;
  owner: string;
  onClose: () => void;
  onFolder: (folder: FolderChoice) => void;
  onCreate: () => void;
  /** The host draws the drawer itself, and this is the page in it. */
  standalone?: boolean;
}

/** The folders at the root of a library, at the side of the screen. */
export function FilesDrawer({
  source,
  path,
  owner,
  onClose,
  onFolder,
  onCreate,
  standalone = false,
}: FilesDrawerProps) {
  const modal = useModal({ label: '资料库侧栏', onClose, isOpen: !standalone });
  const listing = useLoad(`${source} ${owner}`, () => libraryOf(source, owner).list(''));
  const folders = listing.status === 'ready' && sortEntries(listing.data.filter(isDirectoryEntry), 'title');
  return (
    <div
      className={standalone ? 'orvex-files-drawer-host' : 'orvex-files-drawer-mask'}
      onClick={standalone ? undefined : onClose}
    >
      <div {...modal} className="orvex-files-drawer" onClick={(event) => event.stopPropagation()}>
        <header className="orvex-files-drawer__head">
          <h2>资料库</h2>
          <IconButton icon="close" label="关闭侧栏" onClick={onClose} />
        </header>
        <Button onClick={onCreate}>＋ 新建文件夹</Button>
        <h3>常用文件夹</h3>
        {listing.status === 'loading' && <p role="status">正在加载…</p>}
        {listing.status === 'failed' && <LibraryFailure error={listing.error} onRetry={listing.retry} />}
        {folders && !folders.length && <p>暂无文件夹</p>}
        {folders &&
          folders.map((folder) => (
            <ListRow
              key={folder.id}
              picture={<FolderIcon />}
              title={folder.name}
              value=""
              isSelected={folder.path === path}
              aria-current={folder.path === path ? 'page' : undefined}
              onClick={() => onFolder({ source, path: folder.path, name: folder.name })}
            />
          ))}
      </div>
    </div>
  );
}
