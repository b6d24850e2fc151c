import { useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { EnhancedText } from '~/chat/render/text/EnhancedText';
import { Tabs } from '~/ui/controls/Tabs';
import { lazyComponent } from '~/ui/lazyComponent';
import { LazyPart } from '~/ui/load/LazyPart';
import type { DetailTab } from '../detail/detailTabs';
import { MeetingNote } from '../detail/MeetingNote';
import { type MeetingLoad, MissingContent } from '../detail/MissingContent';
import { TranscriptTab } from '../detail/TranscriptTab';
import type { Meeting } from '../records/Meeting';
import { unloadedMinutes } from '../records/unloadedMinutes';
import { MeetingEmptyContent } from '../rows/MeetingEmptyContent';
import './AiMeetingContent.css';

const MediaPlayer = lazyComponent(() => import('../player/MediaPlayer').then((m) => m.MediaPlayer));

export type AiMeetingTab = Exclude<DetailTab, 'changes'>;

const TABS: readonly AiMeetingTab[] = ['minutes', 'transcript', 'media'];

interface PartProps {
  meeting: Meeting;
  load: MeetingLoad;
}

function Minutes({ meeting, load }: PartProps) {
  const { t } = useTranslation();
  const { abstract, minutes = [] } = meeting.content ?? {};
  const isMissing = unloadedMinutes(meeting) || !(minutes.length || abstract);
  return (
    <>
      {abstract && (
        <MeetingNote title={t('meeting.detail.oneMinute')}>
          <EnhancedText text={abstract} isDone hasLineEnds />
        </MeetingNote>
      )}
      {minutes.map(({ title, text }, index) => (
        <MeetingNote key={index} title={title || `${t('meeting.detail.pointsTitle')} ${index + 1}`}>
          <EnhancedText text={text} isDone hasLineEnds />
        </MeetingNote>
      ))}
      {isMissing && (
        <MissingContent
          meeting={meeting}
          part="minutes"
          load={load}
          icon="file"
          text={t('meeting.detail.minutesPending')}
        />
      )}
    </>
  );
}

function Recording({ meeting }: { meeting: Meeting }) {
  const { t } = useTranslation();
  const element = useRef<HTMLMediaElement>(null);
  const { media = {}, url, downloadUrl } = meeting;
  const named = [media.downloadUrlV2, media.broadcastUrl, media.downloadUrl, url, downloadUrl];
  const candidates = [...new Set(named.flatMap((address) => address?.trim() || []))];
  if (!candidates.length) return <MeetingEmptyContent icon="video" text={t('meeting.playback.empty')} />;
  return (
    <LazyPart>
      <MediaPlayer key={candidates.join(' ')} meeting={meeting} candidates={candidates} mediaRef={element} />
    </LazyPart>
  );
}

interface AiMeetingContentProps extends PartProps {
  activeTab: AiMeetingTab;
  onTabChange: (tab: AiMeetingTab) => void;
}

/** What the assistant has brought back from a meeting. */
export function AiMeetingContent({ meeting, load, activeTab, onTabChange }: AiMeetingContentProps) {
  const { t } = useTranslation();
  // What has been opened plays on while one reads.
  const [isHeard, setIsHeard] = useState(false);
  if (activeTab === 'media' && !isHeard) setIsHeard(true);
  return (
    <section className="ai-meeting-content">
      <Tabs
        label={t('meeting.detail.content')}
        className="ai-meeting-content__tabs"
        tabs={TABS.map((id) => ({ id, label: t(`meeting.tab.${id}`) }))}
        chosen={activeTab}
        onChoose={onTabChange}
      />
      {activeTab === 'minutes' && (
        <div data-meeting-tab-content="minutes">
          <Minutes meeting={meeting} load={load} />
        </div>
      )}
      {activeTab === 'transcript' && (
        <div data-meeting-tab-content="transcript">
          <TranscriptTab meeting={meeting} load={load} />
        </div>
      )}
      {isHeard && (
        <div data-meeting-tab-content="media" hidden={activeTab !== 'media'}>
          <Recording meeting={meeting} />
        </div>
      )}
    </section>
  );
}
