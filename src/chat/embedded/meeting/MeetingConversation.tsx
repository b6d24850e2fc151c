import { useEffect, useRef, useState } from 'react';
import { newId } from '~/app/base/records/dataHelpers';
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
}

function Holder({ identity, meetingKey }: HolderProps) {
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
  return <Holder key={`${identity} ${meetingKey}`} identity={identity} meetingKey={meetingKey} />;
}
