import { useEffect, useEffectEvent, useMemo, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { getUserId } from '~/app/host/hostUser';
import { useStepBack } from '~/app/host/navigation/useStepBack';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { HeaderPage } from '~/ui/header/HeaderPage';
import { lazyComponent } from '~/ui/lazyComponent';
import { LazyPart } from '~/ui/load/LazyPart';
import { LoadState } from '~/ui/load/LoadState';
import { useLoad } from '~/ui/load/useLoad';
import { useReturn } from '~/ui/useReturn';
import { backToMeetingList } from '../backToMeetingList';
import { recordMeetingView } from '../data/browseHistory';
import { loadMeetingDetail } from '../data/detail/loadMeetingDetail';
import { sameMeetingKey } from '../records/publicIdOf';
import { useOpenMeeting } from '../list/useOpenMeeting';
import { type Meeting, RELATION } from '../records/Meeting';
import { meetingErrorText } from '../records/meetingErrorText';
import type { MeetingListScope } from '../records/meetingQueries';
import { applyMembershipFlags, applyMembershipFlagsToList } from '../records/ownership/membershipFlags';
import { MeetingEmptyContent } from '../rows/MeetingEmptyContent';
import { useMeetingStars } from '../rows/useMeetingStars';
import { type DetailTab, getMeetingDefaultDetailTab } from './detailTabs';
import { MeetingDetail } from './MeetingDetail';
import { MeetingDetailTools } from './tools/MeetingDetailTools';
import { useTabPlaces } from './useTabPlaces';

const MeetingChatSheet = lazyComponent(() =>
  import('../chat/MeetingChatSheet').then((m) => m.MeetingChatSheet),
);

interface MeetingDetailModeProps {
  meetingId: string;
  /** The list behind it. */
  scope: MeetingListScope;
  /** With the record's `id`, before the list is shown again. */
  onDeleted: (id: string) => void;
}

function OpenMeeting({ meetingId, scope, onDeleted }: MeetingDetailModeProps) {
  const { t } = useTranslation();
  const language = useAppLanguage();
  const onBack = useStepBack('/meeting');
  const navigate = useNavigate();
  const openMeeting = useOpenMeeting();
  const stars = useMeetingStars();
  const load = useLoad(`${language} ${meetingId}`, (_signal, shown?: Meeting) =>
    loadMeetingDetail({ meetingId, language, shown }),
  );
  const { data } = load;
  // The screen promises that the minutes will appear by themselves.
  useReturn(() => data?.status === 'processing' && load.retry());
  const contentRoot = useRef<HTMLDivElement>(null);
  const body = useRef<HTMLDivElement>(null);
  const searchPanel = useRef<HTMLDivElement>(null);
  // A meeting that ends while one listens stays open as it is.
  const [activeTab, setActiveTab] = useState<DetailTab>();
  if (data && !activeTab) setActiveTab(getMeetingDefaultDetailTab(data));

  const chooseTab = useTabPlaces(body, {
    activeTab,
    setActiveTab,
    hasNoChanges: !data?.content?.changes?.length,
  });

  // Once for each visit, however often it loads.
  const hasTitle = !!data?.title;
  const recordVisit = useEffectEvent(() => data && recordMeetingView({ userId: getUserId() }, data));
  useEffect(() => {
    if (hasTitle) recordVisit();
  }, [hasTitle]);

  const { memberships } = stars;
  const meeting = useMemo(() => data && applyMembershipFlags(data, memberships), [data, memberships]);
  const related = useMemo(
    () => applyMembershipFlagsToList(data?.relatedMeetings ?? [], memberships),
    [data, memberships],
  );

  const showContent = () => {
    if (meeting && activeTab) {
      return (
        <MeetingDetail
          meeting={meeting}
          load={load}
          relatedMeetings={related}
          activeTab={activeTab}
          setActiveTab={chooseTab}
          onSubscribe={stars.toggle}
          subscriptionPending={stars.pending.has(sameMeetingKey(meeting))}
          onStar={stars.toggle}
          pendingFavoriteIds={stars.pending}
          onOpenMeeting={openMeeting}
          contentRootRef={contentRoot}
        />
      );
    }
    if (load.status !== 'failed') return <LoadState of={load} waiting={t('meeting.detail.loading')} />;
    return (
      <MeetingEmptyContent
        text={meetingErrorText(load.error, 'meeting.error.detail')}
        hint={t('meeting.detail.reloadHint')}
        action={t('meeting.reload')}
        onAction={load.retry}
      />
    );
  };
  const tools = meeting && activeTab && (
    <MeetingDetailTools
      meeting={meeting}
      activeTab={activeTab}
      contentRootRef={contentRoot}
      searchPanelRef={searchPanel}
      onStar={stars.toggle}
      starPending={stars.pending.has(sameMeetingKey(meeting))}
      onDeleted={({ id, relationType }) => {
        onDeleted(id);
        backToMeetingList(navigate, { uploads: Number(relationType) === RELATION.recording });
      }}
      language={language}
    />
  );
  return (
    <HeaderPage
      title={t('meeting.title')}
      onBack={onBack}
      hasOwnHeader
      bodyRef={body}
      rightAction={tools}
      bar={<div ref={searchPanel} />}
      footer={
        <LazyPart ifFails="line">
          <MeetingChatSheet meetingKey={`meeting:${meetingId}`} meeting={meeting} scope={scope} detail />
        </LazyPart>
      }
    >
      {showContent()}
    </HeaderPage>
  );
}

/** One meeting; another one begins anew. */
export const MeetingDetailMode = (props: MeetingDetailModeProps) => (
  <OpenMeeting key={props.meetingId} {...props} />
);
