import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { newId } from '~/app/base/records/dataHelpers';
import { conversationChanges } from '~/chat/engine/filing/conversationChanges';
import { isKnownAccount } from '~/app/net/accountScope';
import { AssetsChatView, type AssetsChatViewProps } from '../AssetsChatView';
import type { EmbeddedConversation } from '../conversation/AssetsChatItem';
import { loadMeetingChatSession, saveMeetingChatSession } from './meetingChatSession';
import { meetingChatIdentity } from './meetingChatIdentity';
import { useChatIdentity } from './useChatIdentity';

/** Answers grow twenty times a second, and each time the whole conversation would be written. */
const SAVE_DELAY_MS = 400;

interface MeetingConversationProps extends Pick<
  AssetsChatViewProps,
  'mode' | 'isActive' | 'guideContext' | 'prepareQuestion'
> {
  meetingKey: string;
}

interface HolderProps extends MeetingConversationProps {
  identity: string;
  /** The conversation was deleted from the history, or goes on elsewhere. */
  onOutdated: () => void;
}

function Holder({ identity, meetingKey, onOutdated, ...view }: HolderProps) {
  const [initial] = useState(
    () => loadMeetingChatSession(identity, meetingKey) ?? { contextId: newId(), qas: [] },
  );
  const length = useRef(initial.qas.length);
  const unsaved = useRef<{ timer: ReturnType<typeof setTimeout>; save: () => void }>(null);
  const keep = (conversation: EmbeddedConversation) => {
    const isAsked = conversation.qas.length !== length.current;
    if (conversation.contextId === initial.contextId) length.current = conversation.qas.length;
    clearTimeout(unsaved.current?.timer);
    const save = () => {
      unsaved.current = null;
      const isOurs = identity === meetingChatIdentity() && conversation.contextId === initial.contextId;
      if (isOurs) saveMeetingChatSession(identity, conversation, meetingKey);
    };
    // An answer may grow for long without a rest; by then the page may be gone, and the question with it.
    if (isAsked) save();
    else unsaved.current = { timer: setTimeout(save, SAVE_DELAY_MS), save };
  };
  const leaveDeleted = useEffectEvent(() => {
    if (!conversationChanges.has(initial.contextId, 'deleted')) return;
    clearTimeout(unsaved.current?.timer);
    unsaved.current = null;
    onOutdated();
  });
  // Another page may have taken it further while this one was closed.
  const { isActive = true } = view;
  const lookAgain = useEffectEvent(() => {
    const kept = loadMeetingChatSession(identity, meetingKey);
    if (kept && (kept.contextId !== initial.contextId || kept.qas.length > length.current)) onOutdated();
  });
  useEffect(() => {
    if (isActive) lookAgain();
  }, [isActive]);
  useEffect(() => conversationChanges.watch(leaveDeleted), []);
  useEffect(
    () => () => {
      clearTimeout(unsaved.current?.timer);
      unsaved.current?.save();
    },
    [],
  );
  return (
    <AssetsChatView
      {...view}
      source="meeting"
      initialConversation={initial}
      onConversationChange={keep}
      canSend={isKnownAccount}
    />
  );
}

/** The chat about one meeting, or about the lists of meetings. Each user has his own. */
export function MeetingConversation(props: MeetingConversationProps) {
  const identity = useChatIdentity();
  const [round, setRound] = useState(0);
  return (
    <Holder
      {...props}
      key={`${identity} ${props.meetingKey} ${round}`}
      identity={identity}
      onOutdated={() => setRound(round + 1)}
    />
  );
}
