/*
 * Lists the delivered files of a project, or of one chat, and loads further pages on demand. The
 * first page comes from the caller, whose state also decides through the gate what is shown;
 * `useDeliverablePages` supplies the files and the later pages. Rows only report what the user
 * picked, and the preview and the save dialog are opened here, once for the whole list.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StatusPanel } from '~/ui/StatusPanel';
import type { Deliverable, TimedPage } from '../data/records/WorkRecords';
import type { AsyncResourceState } from '../data/requests/useAsyncResource';
import { MoreButton } from '../frame/MoreButton';
import { WorkEmptyState } from '../frame/WorkEmptyState';
import { WorkStateGate } from '../frame/WorkStateGate';
import './DeliverableList.css';
import { DeliverableRow } from './DeliverableRow';
import { type LibrarySaveSource, SaveToLibraryDialog } from './SaveToLibraryDialog';
import { useDeliverablePages } from './useDeliverablePages';
import { WorkFilePreview } from './WorkFilePreview';

interface DeliverableListProps {
  projectId: string;
  /** Of one chat only. */
  groupChatId?: string;
  /** The first page. */
  providedState: AsyncResourceState<TimedPage<Deliverable>>;
  /** Told how many there are; where the service doesn't know, how many have come so far. */
  onCountChange?: (count: number) => void;
}

/** What the team has delivered and the user has accepted. */
export function DeliverableList({
  projectId,
  groupChatId,
  providedState,
  onCountChange,
}: DeliverableListProps) {
  const { t } = useTranslation();
  // Each of these two holds what a row handed up, and its dialog is open as long as there is a
  // value.
  const [seen, setSeen] = useState<{ name: string; url: string }>();
  const [saved, setSaved] = useState<LibrarySaveSource>();
  const { files, hasMore, isLoading, error, loadMore } = useDeliverablePages({
    projectId,
    groupChatId,
    first: providedState.data,
  });
  // A total of 40 is told as 40 even when 20 files have come. Without a total the number grows
  // with each page that adds files.
  const count = providedState.data?.total ?? files.length;
  // As an effect event it calls the present `onCountChange` without making it a dependency. A
  // caller that passes a new function on each render isn't told again for that.
  const tell = useEffectEvent(() => onCountChange?.(count));
  // Runs once at the start and then only when the number differs.
  useEffect(() => tell(), [count]);
  return (
    <WorkStateGate state={providedState}>
      <ul className="orvex-work-deliverables">
        {files.map((file, place) => (
          <DeliverableRow
            key={file.id ?? file.file_id ?? place}
            file={file}
            projectId={projectId}
            onPreview={setSeen}
            onSave={setSaved}
          />
        ))}
      </ul>
      {!files.length &&
        (groupChatId ? (
          <WorkEmptyState kind="files">{t('work.noFiles')}</WorkEmptyState>
        ) : (
          <StatusPanel title={t('work.noFiles')} />
        ))}
      {error && (
        <p className="orvex-work-deliverables__error" role="alert">
          {error}
        </p>
      )}
      {hasMore && <MoreButton label={t('work.loadMoreFiles')} isLoading={isLoading} onClick={loadMore} />}
      {seen && <WorkFilePreview file={seen} onClose={() => setSeen(undefined)} />}
      {saved && <SaveToLibraryDialog source={saved} onClose={() => setSaved(undefined)} />}
    </WorkStateGate>
  );
}
