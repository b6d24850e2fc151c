import { type ComponentProps, useEffect, useRef } from 'react';
import { useSelector } from 'react-redux';
import type { ConversationState } from '~/chat/engine/store/ConversationStore';
import { AnswerPlaybackContext, type AnswerPlaybackController } from '~/chat/engine/item/answerContexts';
import { hasActiveQuestion } from '~/chat/engine/conversation/sendLock';
import { translate } from '~/i18n/translate';
import { announce } from '~/ui/announce';
import { ChatList } from '../list/ChatList';

interface ConversationProps extends Omit<ComponentProps<typeof ChatList>, 'data'> {
  playback: AnswerPlaybackController | null;
}

/** Who doesn't see the answer grow hears that it does, and when it is over. */
function useAnswerNotice(): void {
  const isAnswering = useSelector(({ a2a }: ConversationState) => a2a.chatLoading || hasActiveQuestion(a2a));
  const wasAnswering = useRef(false);
  useEffect(() => {
    if (isAnswering !== wasAnswering.current)
      announce(translate(isAnswering ? 'chat.answering' : 'chat.answered'));
    wasAnswering.current = isAnswering;
  }, [isAnswering]);
}

/** The questions in the store with their answers. */
export function Conversation({ playback, ...list }: ConversationProps) {
  const qaList = useSelector(({ a2a }: ConversationState) => a2a.qaList);
  useAnswerNotice();
  return (
    <AnswerPlaybackContext value={playback}>
      <ChatList data={qaList} {...list} />
    </AnswerPlaybackContext>
  );
}
