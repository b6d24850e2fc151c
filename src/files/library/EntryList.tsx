import { memo, useEffect, useState } from 'react';
import { FileTypeIcon } from '~/chat/render/tree/question/FileTypeIcon';
import { IconButton } from '~/ui/controls/IconButton';
import { ListRow } from '~/ui/controls/ListRow';
import { useToday } from '~/ui/useToday';
import { useLongPress } from '~/ui/touch/useLongPress';
import { whenNear } from '~/ui/whenNear';
import { formatEntrySize, formatRelativeTime } from '../store/entryTexts';
import {
  entryExtension,
  entryModifiedAt,
  type FileEntry,
  fileKindOf,
  isDirectoryEntry,
} from '../store/FileEntry';
import './EntryList.css';
import { FolderIcon } from './FolderIcon';

/** Says how much lies in a folder, or how large a file is, and since when. */
function detailsOf(entry: FileEntry): string {
  const { item_count: count, size } = entry;
  const amount = isDirectoryEntry(entry) ? (count === undefined ? '' : `${count} 项`) : formatEntrySize(size);
  return [amount, formatRelativeTime(entryModifiedAt(entry))].filter(Boolean).join(' · ');
}

function iconTypeOf(entry: FileEntry): string {
  const { key } = fileKindOf(entry);
  if (key === 'image') return 'PICTURE';
  if (key === 'table') return 'TABLE';
  const extension = entryExtension(entry.name).toUpperCase();
  return /^PPT[XM]?$/.test(extension) ? 'SLIDES' : extension;
}

interface EntryRowProps {
  entry: FileEntry;
  /** Undefined while nothing is being selected. */
  isSelected?: boolean;
  disabled?: boolean;
  onOpen: (entry: FileEntry) => void;
  onMore?: (entry: FileEntry) => void;
}

/** Drawn anew only when something about its own entry changes: lists have hundreds. */
const EntryRow = memo(function EntryRow({ entry, isSelected, disabled, onOpen, onMore }: EntryRowProps) {
  useToday();
  const press = useLongPress({ onLongPress: () => onMore?.(entry) });
  const isFolder = isDirectoryEntry(entry);
  const canPress = onMore && isSelected === undefined && !disabled;
  return (
    <li className="orvex-files__entry">
      <ListRow
        {...(canPress ? press : {})}
        picture={isFolder ? <FolderIcon /> : <FileTypeIcon type={iconTypeOf(entry)} />}
        title={entry.name}
        description={detailsOf(entry)}
        isSelected={isSelected}
        disabled={disabled}
        onClick={() => onOpen(entry)}
      />
      {canPress && (
        <IconButton
          icon="more"
          label={`文件更多操作 ${entry.name}`}
          className="orvex-files__entry-more"
          onClick={() => onMore(entry)}
        />
      )}
    </li>
  );
});

interface EntryListProps {
  entries: readonly FileEntry[];
  view?: 'list' | 'grid';
  /** The ids of what is selected; undefined while nothing is being selected. */
  selectedIds?: ReadonlySet<string>;
  disabled?: boolean;
  isDisabled?: (entry: FileEntry) => boolean;
  /** Keep the functions the same from one drawing to the next. */
  onOpen: (entry: FileEntry) => void;
  /** By a long press, or the button that a row has then. */
  onMore?: (entry: FileEntry) => void;
}

/** Fills whole lines of up to six tiles. */
const BLOCK_LENGTH = 60;
const AHEAD_PX = 1500;

/** Files and folders, as rows or as tiles. Folders have thousands: they are drawn block by block as one scrolls on. */
export function EntryList({
  entries,
  view = 'list',
  selectedIds,
  disabled = false,
  isDisabled,
  onOpen,
  onMore,
}: EntryListProps) {
  const [end, setEnd] = useState<HTMLElement | null>(null);
  const [blockCount, setBlockCount] = useState(1);
  const hasMore = entries.length > blockCount * BLOCK_LENGTH;
  useEffect(
    () => (end && hasMore ? whenNear(end, AHEAD_PX, () => setBlockCount(blockCount + 1)) : undefined),
    [end, hasMore, blockCount],
  );
  const blocks = Array.from({ length: blockCount }, (_, index) =>
    entries.slice(index * BLOCK_LENGTH, (index + 1) * BLOCK_LENGTH),
  );
  return (
    <>
      {blocks.map(
        (block, index) =>
          block.length > 0 && (
            <ul key={index} className={`orvex-files__entries is-${view}`}>
              {block.map((entry) => (
                <EntryRow
                  key={entry.id}
                  entry={entry}
                  isSelected={selectedIds?.has(entry.id)}
                  disabled={disabled || isDisabled?.(entry)}
                  onOpen={onOpen}
                  onMore={onMore}
                />
              ))}
            </ul>
          ),
      )}
      <div ref={setEnd} />
    </>
  );
}
