/*
 * Draws the toolbar of an open meeting, along with the search field and the sheet for saving
 * minutes. `useTabContent` looks into the tab's element and tells whether it has content; search,
 * copy and download depend on that. The search field is drawn through a portal into a panel that
 * the caller owns. When the content goes, search and sheet are closed together.
 */
import { type RefObject, useEffect, useEffectEvent, useState } from 'react';
import { createPortal } from 'react-dom';
import { useTranslation } from 'react-i18next';
import { copyText } from '~/app/host/copyText';
import { IconButton } from '~/ui/controls/IconButton';
import { showToast } from '~/ui/showToast';
import { NativeSheet } from '~/ui/sheet/NativeSheet';
import type { Meeting } from '../../records/Meeting';
import { isRestrictedMeeting } from '../../records/ownership/isRestrictedMeeting';
import { MeetingStarButton } from '../../rows/MeetingStarButton';
import type { DetailTab } from '../detailTabs';
import { MeetingDeleteControl } from './MeetingDeleteControl';
import './MeetingDetailTools.css';
import { TabSearch } from './TabSearch';
import { useMinutesDownload } from './useMinutesDownload';
import { tabContent, useTabContent } from './useTabContent';
import { visibleTabText } from './visibleText';

interface MeetingDetailToolsProps {
  meeting: Meeting;
  activeTab: DetailTab;
  /** Holds the contents of the tabs, each with its name in `data-meeting-tab-content`. */
  contentRootRef: RefObject<HTMLElement | null>;
  /** Where the search field opens, below the title bar. */
  searchPanelRef: RefObject<HTMLElement | null>;
  /**
   * Without it there is no star in the toolbar.
   */
  onStar?: (meeting: Meeting) => void;
  starPending?: boolean;
  onDeleted: (meeting: Meeting) => void;
  language: string;
}

function Tools({
  meeting,
  activeTab,
  contentRootRef,
  searchPanelRef,
  onStar,
  starPending,
  onDeleted,
  language,
}: MeetingDetailToolsProps) {
  const { t } = useTranslation();
  // For a restricted meeting the tools work on the minutes, whatever tab is passed in.
  const tab = isRestrictedMeeting(meeting) ? 'minutes' : activeTab;
  // Holds the element that the search field is drawn into; null means that the search is closed.
  const [searchPanel, setSearchPanel] = useState<HTMLElement | null>(null);
  const [query, setQuery] = useState('');
  const closeSearch = () => {
    setSearchPanel(null);
    setQuery('');
  };
  // The search gets the trimmed query while the field keeps what was typed, so a space at the end
  // doesn't vanish under the user's hands.
  const content = useTabContent(contentRootRef, tab, query.trim());
  const { hasContent } = content;
  const minutes = useMinutesDownload(meeting);

  const [searchedTab, setSearchedTab] = useState(tab);
  // Set during render and not in an effect: React starts over at once, so the old query isn't
  // shown on the new tab. Only the query is cleared; an open search field stays open. The
  // comparison is what keeps this from looping.
  if (searchedTab !== tab) {
    setSearchedTab(tab);
    setQuery('');
  }
  // As an effect event it sees the latest `minutes` without being a dependency, so the effect
  // below runs on changes of `hasContent` and not at each render.
  const closeAll = useEffectEvent(() => {
    closeSearch();
    minutes.close();
  });
  // The search button is disabled without content and couldn't close the field any more.
  useEffect(() => {
    if (!hasContent) closeAll();
  }, [hasContent]);

  const copy = () => {
    // The text is read from the page at the moment of the click, so it is what the tab shows then.
    // Empty text is told apart from a copy that failed.
    const text = visibleTabText(tabContent(contentRootRef.current, tab));
    const outcome = text ? (copyText(text) ? 'copied' : 'copyFailed') : 'noContent';
    void showToast(t(`meeting.action.${outcome}`));
  };
  return (
    <>
      <div className="meeting-detail-tools" role="toolbar" aria-label={t('meeting.action.toolbar')}>
        <IconButton
          icon="search"
          label={t('meeting.action.search')}
          aria-expanded={!!searchPanel}
          disabled={!hasContent}
          onClick={() => (searchPanel ? closeSearch() : setSearchPanel(searchPanelRef.current))}
        />
        <IconButton icon="copy" label={t('meeting.action.copy')} disabled={!hasContent} onClick={copy} />
        <IconButton
          icon="download"
          label={t('meeting.action.download')}
          disabled={!hasContent || minutes.isRunning}
          onClick={minutes.open}
        />
        {onStar && <MeetingStarButton meeting={meeting} onStar={onStar} pending={starPending} />}
        <MeetingDeleteControl meeting={meeting} language={language} onDeleted={onDeleted} />
      </div>
      {searchPanel &&
        createPortal(
          <TabSearch query={query} onChange={setQuery} onClose={closeSearch} {...content} />,
          searchPanel,
        )}
      <NativeSheet {...minutes.sheet} />
    </>
  );
}

/** What one can do with an open meeting: search and copy what the tab shows, save the minutes, keep it or delete it. */
export const MeetingDetailTools = (props: MeetingDetailToolsProps) => (
  // Neither a search nor a file goes over to another meeting.
  <Tools key={props.meeting.id} {...props} />
);
