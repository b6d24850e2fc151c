import { type RefObject, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { Tabs } from '~/ui/controls/Tabs';
import type { Meeting } from '../records/Meeting';
import { isRestrictedMeeting } from '../records/ownership/isRestrictedMeeting';
import { ChangesTab } from './ChangesTab';
import { DETAIL_TABS, type DetailTab } from './detailTabs';
import { MediaTab } from './MediaTab';
import './MeetingDetail.css';
import { MeetingHero } from './MeetingHero';
import { MeetingIntro } from './MeetingIntro';
import { MinutesTab } from './MinutesTab';
import type { MeetingLoad } from './MissingContent';
import { RelatedMeetings } from './RelatedMeetings';
import { TranscriptTab } from './TranscriptTab';

interface MeetingDetailProps {
  meeting: Meeting;
  load: MeetingLoad;
  relatedMeetings: readonly Meeting[];
  activeTab: DetailTab;
  setActiveTab: (tab: DetailTab) => void;
  onSubscribe: (meeting: Meeting) => void;
  subscriptionPending: boolean;
  onStar: (meeting: Meeting) => void;
  /** Related meetings whose stars are at work. */
  pendingFavoriteIds: ReadonlySet<string>;
  onOpenMeeting: (meeting: Meeting) => void;
  /** Gets the element that holds the tabs' contents. */
  contentRootRef: RefObject<HTMLDivElement | null>;
}

/** A meeting: its minutes, what was said, the recording, and which figures have changed. */
export function MeetingDetail({
  meeting,
  load,
  relatedMeetings,
  activeTab,
  setActiveTab,
  onSubscribe,
  subscriptionPending,
  onStar,
  pendingFavoriteIds,
  onOpenMeeting,
  contentRootRef,
}: MeetingDetailProps) {
  const { t } = useTranslation();
  // A film that has been opened plays on while one reads.
  const [mediaVisitedFor, setMediaVisitedFor] = useState('');
  if (activeTab === 'media' && mediaVisitedFor !== meeting.id) setMediaVisitedFor(meeting.id);
  const isRestricted = isRestrictedMeeting(meeting);
  const tab = isRestricted ? 'minutes' : activeTab;
  return (
    <article className="meeting-detail">
      <MeetingHero meeting={meeting} onSubscribe={onSubscribe} subscriptionPending={subscriptionPending} />
      {!isRestricted && (
        <Tabs
          label={t('meeting.detail.content')}
          className="meeting-detail__tabs"
          tabClassName="meeting-detail__tab"
          tabs={DETAIL_TABS.map((id) => ({ id, label: t(`meeting.tab.${id}`) }))}
          chosen={tab}
          onChoose={setActiveTab}
        />
      )}
      <div ref={contentRootRef} className="meeting-detail__body">
        {tab === 'minutes' && (
          <div data-meeting-tab-content="minutes">
            <MinutesTab meeting={meeting} load={load} />
          </div>
        )}
        {tab === 'transcript' && (
          <div data-meeting-tab-content="transcript">
            <TranscriptTab meeting={meeting} load={load} />
          </div>
        )}
        {!isRestricted && (tab === 'media' || mediaVisitedFor === meeting.id) && (
          <div data-meeting-tab-content="media" hidden={tab !== 'media'}>
            <MediaTab
              key={meeting.id}
              meeting={meeting}
              load={load}
              about={
                <>
                  <MeetingIntro meeting={meeting} />
                  <RelatedMeetings
                    meetings={relatedMeetings}
                    currentLiveId={meeting.liveId}
                    onOpen={onOpenMeeting}
                    onStar={onStar}
                    pending={pendingFavoriteIds}
                  />
                </>
              }
            />
          </div>
        )}
        {tab === 'changes' && (
          <div data-meeting-tab-content="changes">
            <ChangesTab meeting={meeting} load={load} />
          </div>
        )}
      </div>
    </article>
  );
}
