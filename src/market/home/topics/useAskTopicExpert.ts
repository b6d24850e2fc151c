import { useCallback } from 'react';
import { useNavigate } from 'react-router';

/** Opens the chat with the topic expert, with a question that the reader may still change. */
export function useAskTopicExpert(): (draft: string) => void {
  const navigate = useNavigate();
  return useCallback(
    (draft) => {
      if (draft) void navigate('/assets/chat/hot-topics', { state: { draft } });
    },
    [navigate],
  );
}
