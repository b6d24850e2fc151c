import { useCallback, useEffect, useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { isPageVisible } from '~/app/host/page/pageVisibility';
import { watchReturn } from '~/app/host/page/watchReturn';
import { isKnownAccount } from '~/app/net/accountScope';
import { useAgentChatMode } from '~/chat/composer/bar/useAgentChatMode';
import { AssetsChatBar } from '~/chat/embedded/AssetsChatBar';
import type { MeetingListView } from '~/chat/embedded/meeting/summarizeMeetingFilters';
import { setMeetingPromptContext } from '~/chat/embedded/meeting/meetingPromptContext';
import { useOpenChat } from '~/chat/embedded/useOpenChat';
import { lazyComponent } from '~/ui/lazyComponent';
import { LazyPart } from '~/ui/load/LazyPart';
import type { Meeting } from '../records/Meeting';
import { buildMeetingChatQuestion, type MeetingChatMaterial } from './buildMeetingChatQuestion';
import './MeetingChatSheet.css';

const MeetingChat = lazyComponent(() => import('./MeetingChat').then((m) => m.MeetingChat));

/** What other pages are told of the screen is good for half an hour, and names days. */
const RENEW_MS = 60_000;

/** Tells the chat that floats over the page what the page shows. */
function usePublished(material: MeetingChatMaterial): void {
  useEffect(() => {
    let withdraw: (() => void) | undefined;
    const publish = () => {
      // Behind another page of the phone it would speak for what that one shows.
      if (isPageVisible() && isKnownAccount())
        withdraw = setMeetingPromptContext(buildMeetingChatQuestion('', material));
    };
    publish();
    const timer = setInterval(publish, RENEW_MS);
    const unwatch = watchReturn(publish);
    return () => {
      unwatch();
      clearInterval(timer);
      withdraw?.();
    };
  }, [material]);
}

interface MeetingChatSheetProps extends Pick<MeetingListView, 'filters' | 'catalog' | 'keyword'> {
  /** Names the conversation; "" is that of the lists. */
  meetingKey?: string;
  /** Once it has loaded. Always the same object as long as it is the same. */
  meeting?: Meeting;
  /** The rows of the list, and all that the user has booked or marked, once it is known. */
  records?: readonly Meeting[];
  scheduleRecords?: readonly Meeting[];
  scope: string;
  detail?: boolean;
  /** Something else is open, or there is nothing to talk about yet. */
  hidden?: boolean;
}

/** The meeting expert at the foot of a screen, who knows what it shows. The screen begins anew for another user. */
export function MeetingChatSheet({
  meetingKey = '',
  meeting,
  records,
  scheduleRecords,
  scope,
  detail = false,
  hidden = false,
  ...filtered
}: MeetingChatSheetProps) {
  const { t } = useTranslation();
  useAgentChatMode();
  const { open, close } = useOpenChat('meeting');
  const isVisible = !!open && !hidden;
  const [wasOpened, setWasOpened] = useState(isVisible);
  if (isVisible && !wasOpened) setWasOpened(true);

  const known = scheduleRecords ?? records;
  const material = useMemo(
    () => ({ meeting, records: known, scope, detail }),
    [meeting, known, scope, detail],
  );
  usePublished(material);
  const prepareQuestion = useCallback(
    (question: string) => buildMeetingChatQuestion(question, material),
    [material],
  );
  return (
    <div className={`meeting-chat ${hidden ? 'is-hidden' : ''}`}>
      <AssetsChatBar source="meeting" expertTitle={t('meeting.chat.title')} isActive={!hidden} inFlow />
      <LazyPart onClose={close}>
        {wasOpened && (
          <MeetingChat
            visible={isVisible}
            onClose={close}
            meetingKey={meetingKey}
            guideContext={{ ...filtered, meeting, scope, detail }}
            prepareQuestion={prepareQuestion}
          />
        )}
      </LazyPart>
    </div>
  );
}
