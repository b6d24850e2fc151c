import { useMemo } from 'react';
import { useSelector } from 'react-redux';
import type { A2AState } from '~/chat/engine/store/A2AState';
import { ShareHeader } from '~/chat/share/ShareHeader';

type WithConversation = { a2a: A2AState };

export function ChatShareHeader() {
  const qaList = useSelector(({ a2a }: WithConversation) => a2a.qaList);
  const isAnswering = useSelector(({ a2a }: WithConversation) => a2a.chatLoading);
  // A round can be shared once its answer is there.
  const taskIds = useMemo(() => {
    const answered = isAnswering ? qaList.slice(0, -1) : qaList;
    return [...new Set(answered.filter(({ taskId, init }) => taskId && init).map(({ taskId }) => taskId))];
  }, [qaList, isAnswering]);
  return <ShareHeader taskIds={taskIds} />;
}
