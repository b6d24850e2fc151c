import type { ComponentProps } from 'react';
import { useSelector } from 'react-redux';
import type { A2AState } from '~/chat/engine/store/A2AState';
import { AnswerPlaybackContext, type AnswerPlaybackController } from '~/chat/engine/item/answerContexts';
import { ChatList } from '../list/ChatList';

interface ConversationProps extends Omit<ComponentProps<typeof ChatList>, 'data'> {
  playback: AnswerPlaybackController | null;
}

/** The questions in the store with their answers. */
export function Conversation({ playback, ...list }: ConversationProps) {
  const qaList = useSelector(({ a2a }: { a2a: A2AState }) => a2a.qaList);
  return (
    <AnswerPlaybackContext value={playback}>
      <ChatList data={qaList} {...list} />
    </AnswerPlaybackContext>
  );
}
