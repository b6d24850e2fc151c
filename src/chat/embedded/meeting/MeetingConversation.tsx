import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { newId } from '~/app/base/records/dataHelpers';
import { conversationChanges } from '~/chat/engine/filing/conversationChanges';
import { isKnownAccount } from '~/app/net/accountScope';
import { useOwnerKey } from '~/app/net/useOwnerKey';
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
}

function Holder({ identity, meetingKey, ...view }: HolderProps) {
  const load = () => loadMeetingChatSession(identity, meetingKey);
  const begin = (): EmbeddedConversation => load() ?? { contextId: newId(), qas: [] };
  const [initial, setInitial] = useState(begin);
  const latest = useRef(initial);
  const unsaved = useRef<{ timer: ReturnType<typeof setTimeout>; save: () => void }>(null);
  const keep = (conversation: EmbeddedConversation) => {
    const isAsked = conversation.qas.length !== latest.current.qas.length;
    if (conversation.contextId === initial.contextId) latest.current = conversation;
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
  const beginAnew = () => {
    clearTimeout(unsaved.current?.timer);
    unsaved.current = null;
    latest.current = begin();
    setInitial(latest.current);
  };
  const leaveDeleted = useEffectEvent(() => {
    if (conversationChanges.has(initial.contextId, 'deleted')) beginAnew();
  });
  // Another page may have taken it further while this one was closed.
  const { isActive = true } = view;
  const lookAgain = useEffectEvent(() => {
    const kept = load();
    const { length } = latest.current.qas;
    if (kept && (kept.contextId !== initial.contextId || kept.qas.length > length)) beginAnew();
  });
  useEffect(() => {
    if (isActive) lookAgain();
  }, [isActive]);
  // What he has asked goes on when the phone only now names the user.
  const named = useRef(identity);
  const takeName = useEffectEvent(() => {
    if (latest.current.qas.length > 0) keep(latest.current);
    else lookAgain();
  });
  useEffect(() => {
    if (named.current === identity) return;
    named.current = identity;
    takeName();
  }, [identity]);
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
      boxName={`meeting ${meetingKey}`}
      initialConversation={initial}
      onConversationChange={keep}
      canSend={isKnownAccount}
    />
  );
}

/** The chat about one meeting, or about the lists of meetings. Each user has his own. */
export function MeetingConversation(props: MeetingConversationProps) {
  const identity = useChatIdentity();
  return <Holder {...props} key={`${useOwnerKey()} ${props.meetingKey}`} identity={identity} />;
}
