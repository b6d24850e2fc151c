/*
 * Hands the share header the task ids of the rounds that are answered, each once, in the order of
 * the conversation.
 */
import { useMemo } from 'react';
import { useSelector } from 'react-redux';
import type { ConversationState } from '~/chat/engine/store/ConversationStore';
import { ShareHeader } from '~/chat/share/ShareHeader';

export function ChatShareHeader() {
  const qaList = useSelector(({ a2a }: ConversationState) => a2a.qaList);
  const isAnswering = useSelector(({ a2a }: ConversationState) => a2a.chatLoading);
  // A round can be shared once its answer is there.
  const taskIds = useMemo(() => {
    // While an answer is running the last round is left out: of three rounds, two remain.
    const answered = isAnswering ? qaList.slice(0, -1) : qaList;
    return [...new Set(answered.filter(({ taskId, init }) => taskId && init).map(({ taskId }) => taskId))];
  }, [qaList, isAnswering]);
  return <ShareHeader taskIds={taskIds} />;
}
