import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { newId } from '~/app/base/records/dataHelpers';
import { conversationChanges } from '~/chat/engine/filing/conversationChanges';
import { AssetsChatView } from '../AssetsChatView';
import type { EmbeddedConversation } from '../conversation/AssetsChatItem';
import { loadMeetingChatSession, saveMeetingChatSession } from './meetingChatSession';
import { meetingChatIdentity } from './meetingChatIdentity';
import { useChatIdentity } from './useChatIdentity';

/** Answers grow twenty times a second, and each time the whole conversation would be written. */
const SAVE_DELAY_MS = 400;

interface HolderProps {
  identity: string;
  meetingKey: string;
  /** The conversation was deleted from the history. */
  onDeleted: () => void;
}

function Holder({ identity, meetingKey, onDeleted }: HolderProps) {
  const [initial] = useState(
    () => loadMeetingChatSession(identity, meetingKey) ?? { contextId: newId(), qas: [] },
  );
  const unsaved = useRef<{ timer: ReturnType<typeof setTimeout>; save: () => void }>(null);
  const keep = (conversation: EmbeddedConversation) => {
    clearTimeout(unsaved.current?.timer);
    const save = () => {
      unsaved.current = null;
      const isOurs = identity === meetingChatIdentity() && conversation.contextId === initial.contextId;
      if (isOurs) saveMeetingChatSession(identity, conversation, meetingKey);
    };
    unsaved.current = { timer: setTimeout(save, SAVE_DELAY_MS), save };
  };
  const leaveDeleted = useEffectEvent(() => {
    if (!conversationChanges.has(initial.contextId, 'deleted')) return;
    clearTimeout(unsaved.current?.timer);
    unsaved.current = null;
    onDeleted();
  });
  useEffect(() => conversationChanges.watch(leaveDeleted), []);
  useEffect(
    () => () => {
      clearTimeout(unsaved.current?.timer);
      unsaved.current?.save();
    },
    [],
  );
  return <AssetsChatView source="meeting" initialConversation={initial} onConversationChange={keep} />;
}

/** The chat about one meeting, or about the lists of meetings. Each user has his own. */
export function MeetingConversation({ meetingKey }: { meetingKey: string }) {
  const identity = useChatIdentity();
  const [deletions, setDeletions] = useState(0);
  return (
    <Holder
      key={`${identity} ${meetingKey} ${deletions}`}
      identity={identity}
      meetingKey={meetingKey}
      onDeleted={() => setDeletions(deletions + 1)}
    />
  );
}
