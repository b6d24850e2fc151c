import { type TouchEvent, useCallback, useEffect, useEffectEvent, useMemo, useRef, useState } from 'react';
import { Button } from '~/ui/controls/Button';
import { IconButton } from '~/ui/controls/IconButton';
import { useLayer } from '~/ui/layer/useLayer';
import { PullToRefresh } from '~/ui/load/PullToRefresh';
import { useLoad } from '~/ui/load/useLoad';
import { StatusPanel } from '~/ui/StatusPanel';
import { useLongPress } from '~/ui/touch/useLongPress';
import { useReturn } from '~/ui/useReturn';
import { LibraryFailure } from '../preview/LibraryFailure';
import { type FileEntry, isDirectoryEntry, sortEntries } from '../store/FileEntry';
import { saveEntry } from '../transfer/saveEntry';
import { AddFilesButton } from './AddFilesButton';
import type { Display } from './DisplaySheet';
import { EntryList } from './EntryList';
import { FolderIcon } from './FolderIcon';
import { FolderLayersView } from './FolderLayersView';
import { backStepOf, type FolderChoice, type LibraryPlace } from './libraryAddress';
import './LibraryFolder.css';
import { libraryOf } from './libraryOf';
import { BatchBar, SelectionBar } from './SelectionBars';
import { useFolderLayers } from './useFolderLayers';
import { useLibraryActions } from './useLibraryActions';

const SWIPE_PX = 70;

/** A finger that goes to the right, and hardly up or down. */
function useSwipeRight(onSwipe: (() => void) | undefined) {
  const begin = useRef<{ x: number; y: number }>(undefined);
  return {
    onTouchStart: ({ touches }: TouchEvent) => {
      begin.current =
        onSwipe && touches.length === 1 ? { x: touches[0].clientX, y: touches[0].clientY } : undefined;
    },
    onTouchEnd: ({ changedTouches }: TouchEvent) => {
      const from = begin.current;
      begin.current = undefined;
      if (!from) return;
      const touch = changedTouches[0];
      const right = touch.clientX - from.x;
      if (right > SWIPE_PX && Math.abs(touch.clientY - from.y) < right / 2) onSwipe?.();
    },
  };
}

interface LibraryFolderProps {
  place: LibraryPlace;
  owner: string;
  display: Display;
  onDisplay: (display: Display) => void;
  onFolder: (folder: FolderChoice) => void;
  /** True when the host shows the file in a page of its own. */
  openInHost: (entry: FileEntry) => boolean;
  /** Undefined where the host has a drawer of its own. */
  hasDrawer: boolean;
  onDrawer: () => void;
  onLeave: () => void;
}

/** One folder of a library. Another folder, or another user, gets a new one. */
export function LibraryFolder(props: LibraryFolderProps) {
  const { place, owner, display, onFolder, openInHost, hasDrawer, onDrawer, onLeave } = props;
  const { source, path } = place;
  const listing = useLoad(`${source} ${owner} /${path}`, () => libraryOf(source, owner).list(path));
  const { retry: reload } = listing;
  const actions = useLibraryActions({ source, path, owner }, reload);
  const { isBusy, status } = actions;
  const { layers, open, close } = useFolderLayers();
  const isIdle = !Object.values(layers).some(Boolean);
  const [selectedIds, setSelectedIds] = useState<ReadonlySet<string>>();

  const listed = listing.status === 'failed' ? undefined : listing.data;
  const entries = useMemo(() => sortEntries(listed ?? [], display.sort), [listed, display.sort]);
  const selected = (listed ?? []).filter(({ id }) => selectedIds?.has(id));

  const refresh = () => {
    if (!isBusy) reload();
  };
  const refreshNow = useEffectEvent(refresh);
  const openDrawer = () => (hasDrawer ? open({ drawer: true }) : onDrawer());
  const handleDrawer = useEffectEvent((event: Event) => {
    const { action, item } = Object((event as CustomEvent).detail) as {
      action?: string;
      item?: FolderChoice;
    };
    if (action === 'create') open({ create: true });
    const isFolder = (item?.source === 'local' || item?.source === 'cloud') && typeof item.path === 'string';
    if (action === 'select' && isFolder) onFolder(item);
  });
  const handleKey = useEffectEvent(({ key }: KeyboardEvent) => {
    if (key === 'Escape' && isIdle) setSelectedIds(undefined);
  });
  useEffect(() => {
    const look = () => refreshNow();
    const listen = (event: Event) => handleDrawer(event);
    // Before the dialogs listen, which close by the same key.
    const listenToKeys = (event: KeyboardEvent) => handleKey(event);
    document.addEventListener('keydown', listenToKeys);
    window.addEventListener('orvex:files-visible', look);
    window.addEventListener('files:drawer-action', listen);
    return () => {
      document.removeEventListener('keydown', listenToKeys);
      window.removeEventListener('orvex:files-visible', look);
      window.removeEventListener('files:drawer-action', listen);
    };
  }, []);

  // Folders take each other's place in the history; a step back in it goes up all the same.
  useLayer(onLeave, backStepOf(place) === 'parent');

  // Another page of the library may have changed the folder meanwhile.
  useReturn(refresh);

  const openEntry = (entry: FileEntry) => {
    if (isBusy) return;
    if (selectedIds) {
      const next = new Set(selectedIds);
      if (!next.delete(entry.id)) next.add(entry.id);
      setSelectedIds(next);
    } else if (isDirectoryEntry(entry)) onFolder({ source, path: entry.path, name: entry.name });
    // Nothing here draws presentations.
    else if (/\.ppt[xm]?$/i.test(entry.name)) void actions.open(() => saveEntry(entry, source));
    else if (!openInHost(entry)) open({ preview: entry });
  };
  // Rows are drawn again only when they get another function.
  const latestOpen = useRef(openEntry);
  useEffect(() => {
    latestOpen.current = openEntry;
  });
  const rowOpen = useCallback((entry: FileEntry) => latestOpen.current(entry), []);
  const offerActions = useCallback((entry: FileEntry) => open({ entry }), [open]);

  const menuPress = useLongPress({ onLongPress: () => open({ menu: 'extended' }) });
  const swipe = useSwipeRight(hasDrawer && !path && !place.isShortcut && isIdle ? openDrawer : undefined);
  const create = (
    <Button isSmall disabled={isBusy || listing.status !== 'ready'} onClick={() => open({ create: true })}>
      新建文件夹
    </Button>
  );
  const add = (
    <AddFilesButton source={source} disabled={isBusy} onFiles={(files) => void actions.add(files)} />
  );

  const drawList = () => {
    if (listing.status === 'failed') return <LibraryFailure error={listing.error} onRetry={reload} />;
    if (!listed) {
      return (
        <p className="library-folder__note" role="status">
          正在加载…
        </p>
      );
    }
    if (entries.length) {
      return (
        <EntryList
          entries={entries}
          view={display.view}
          selectedIds={selectedIds}
          onOpen={rowOpen}
          onMore={offerActions}
        />
      );
    }
    return (
      <StatusPanel
        picture={<FolderIcon />}
        title="暂无文件"
        text={
          <>
            {source === 'local' ? '导入文件或新建文件夹' : '新建文件夹，整理你的资料'}
            <span className="library-folder__empty">{add}</span>
          </>
        }
      />
    );
  };

  return (
    <div className="orvex-files orvex-files-page library-folder" {...swipe}>
      <div className="library-folder__bar">
        {!place.hasBack && <IconButton icon="menu" label="打开文件夹" onClick={openDrawer} />}
        <span className="library-folder__buttons">
          {create}
          {add}
        </span>
        <IconButton
          {...menuPress}
          icon="more"
          label="更多操作"
          aria-haspopup="dialog"
          onClick={() => open({ menu: 'plain' })}
        />
      </div>
      {status && (
        <p className="library-folder__status" role="status">
          {status}
        </p>
      )}
      {selectedIds && (
        <SelectionBar
          count={selected.length}
          total={entries.length}
          onAll={() => setSelectedIds(new Set(entries.map(({ id }) => id)))}
          onNone={() => setSelectedIds(new Set())}
          onEnd={() => setSelectedIds(undefined)}
        />
      )}
      <div className="library-folder__list">
        <PullToRefresh of={{ status: listing.status, refresh: reload }}>{drawList()}</PullToRefresh>
      </div>
      {selectedIds && (
        <BatchBar
          selected={selected}
          isBusy={isBusy}
          onOperation={(type) => open({ operation: { type, targets: selected } })}
          onChat={() => void actions.addToChat(selected)}
        />
      )}
      <FolderLayersView
        {...props}
        entries={listed}
        listing={listing}
        actions={actions}
        layers={layers}
        open={open}
        close={close}
        onOpen={rowOpen}
        onDrawer={openDrawer}
        onSelect={() => setSelectedIds(selectedIds ? undefined : new Set())}
        onDone={(done) =>
          setSelectedIds((ids) => ids && new Set([...ids].filter((id) => !done.some((one) => one.id === id))))
        }
        onLeave={onLeave}
      />
    </div>
  );
}
