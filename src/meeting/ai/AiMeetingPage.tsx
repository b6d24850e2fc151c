import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useLocation, useNavigate, useNavigationType, useParams } from 'react-router';
import { recordOf } from '~/app/base/records/read';
import { getUserId } from '~/app/host/hostUser';
import { useStepBack } from '~/app/host/navigation/useStepBack';
import { useOwnerKey } from '~/app/net/useOwnerKey';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { HeaderPage } from '~/ui/header/HeaderPage';
import { lazyComponent } from '~/ui/lazyComponent';
import { LazyPart } from '~/ui/load/LazyPart';
import { LoadState } from '~/ui/load/LoadState';
import { StatusPanel } from '~/ui/StatusPanel';
import { backToMeetingList } from '../backToMeetingList';
import { recordMeetingView } from '../data/browseHistory';
import { MeetingDetailTools } from '../detail/tools/MeetingDetailTools';
import type { Meeting } from '../records/Meeting';
import { meetingErrorText } from '../records/meetingErrorText';
import { isEnglishCode } from '../records/rowValues';
import { AiMeetingContent, type AiMeetingTab } from './AiMeetingContent';
import { AiMeetingOverview } from './AiMeetingOverview';
import './AiMeetingPage.css';
import { AiMeetingProgress } from './AiMeetingProgress';
import { AiMeetingStatus } from './AiMeetingStatus';
import { useAiMeeting } from './useAiMeeting';

const MeetingChatSheet = lazyComponent(() =>
  import('../chat/MeetingChatSheet').then((m) => m.MeetingChatSheet),
);

const LIST = '/meeting?view=ai';

interface AiMeetingProps {
  /** None for an address that names no task. */
  amtgId?: number;
  known?: Meeting;
}

function AiMeeting({ amtgId, known }: AiMeetingProps) {
  const { t } = useTranslation();
  const language = useAppLanguage();
  const navigate = useNavigate();
  const onBack = useStepBack(LIST);
  const { task, detail, view, stage, isMissing, error, refresh, isRefreshing } = useAiMeeting(amtgId, known);
  const [activeTab, setActiveTab] = useState<AiMeetingTab>('minutes');
  const contentRoot = useRef<HTMLDivElement>(null);
  const searchPanel = useRef<HTMLDivElement>(null);

  // Once for each visit, however often it is asked for.
  const hasTitle = !!task.data?.title;
  const recordVisit = useEffectEvent(() =>
    recordMeetingView({ userId: getUserId() }, { ...task.data, amtgId, aiListen: true }),
  );
  useEffect(() => {
    if (hasTitle) recordVisit();
  }, [hasTitle]);

  // Without minutes their place says so.
  const failure = error ?? (detail.data && detail.status === 'failed' ? detail.error : undefined);
  const errorText = failure === undefined ? '' : meetingErrorText(failure, 'meeting.error.detail');
  const showTask = () => {
    if (isMissing || !view) {
      if (amtgId !== undefined && !errorText)
        return <LoadState of={task} waiting={t('meeting.detail.loading')} />;
      const [title, label, onClick] = isMissing
        ? [t('meeting.detail.recordNotFound'), t('meeting.detail.backToList'), onBack]
        : [errorText || t('meeting.aiDetail.invalidId'), t('meeting.aiDetail.retry'), refresh];
      return <StatusPanel role="alert" title={title} actions={[{ label, onClick }]} />;
    }
    return (
      <div className="ai-meeting">
        <AiMeetingStatus
          stage={stage}
          // There are only Chinese ones.
          reason={isEnglishCode(language) ? undefined : view.processingLabel}
          error={errorText}
          isRefreshing={isRefreshing}
          onRefresh={refresh}
        />
        <AiMeetingOverview meeting={view} />
        {stage !== 'completed' && stage !== 'failed' && <AiMeetingProgress meeting={view} />}
        {stage === 'completed' &&
          (detail.data ? (
            <AiMeetingContent meeting={view} load={detail} activeTab={activeTab} onTabChange={setActiveTab} />
          ) : (
            <LoadState
              of={detail}
              waiting={t('meeting.detail.loading')}
              failed={
                detail.status === 'failed' ? meetingErrorText(detail.error, 'meeting.error.detail') : ''
              }
            />
          ))}
      </div>
    );
  };
  const tools = view && (
    <MeetingDetailTools
      meeting={view}
      activeTab={activeTab}
      contentRootRef={contentRoot}
      searchPanelRef={searchPanel}
      onDeleted={() => backToMeetingList(navigate, { ai: true })}
      language={language}
    />
  );
  return (
    <HeaderPage
      title={t('meeting.aiDetail.title')}
      onBack={onBack}
      hasOwnHeader
      rightAction={tools}
      bar={<div ref={searchPanel} />}
      footer={
        <LazyPart ifFails="line">
          <MeetingChatSheet meetingKey={`ai:${amtgId ?? ''}`} meeting={view} scope="ai" detail />
        </LazyPart>
      }
    >
      <div ref={contentRoot}>{showTask()}</div>
    </HeaderPage>
  );
}

/** One meeting that the assistant listens to, from the invitation to the minutes. */
export function AiMeetingPage() {
  const id = Number(useParams().amtgId);
  const amtgId = Number.isSafeInteger(id) && id > 0 ? id : undefined;
  const { state } = useLocation();
  const isStepBack = useNavigationType() === 'POP';
  const owner = useOwnerKey();
  const [firstOwner] = useState(owner);
  // What was handed over outlives its user in the browser's history.
  const { meeting } = recordOf(state) as { meeting?: Meeting };
  const isKnown = !isStepBack && owner === firstOwner && Number(meeting?.amtgId) === amtgId;
  return <AiMeeting key={`${owner} ${amtgId}`} amtgId={amtgId} known={isKnown ? meeting : undefined} />;
}
