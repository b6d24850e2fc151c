import { useLocation, useNavigate } from 'react-router';
import type { ChatPageState } from '../page/useChatPage';

type ChatToLeave = Pick<ChatPageState, 'place' | 'contextId' | 'hasQuestions'>;

/** Leads to new points. The chat's address keeps the conversation for the way back. */
export function useRecharge({ place, contextId, hasQuestions }: ChatToLeave): () => void {
  const navigate = useNavigate();
  const { pathname } = useLocation();
  return () => {
    const query = new URLSearchParams(place.query);
    if (hasQuestions && !place.isWorkAgent) query.set('contextId', contextId);
    void navigate({ pathname, search: String(query) }, { replace: true });
    void navigate('/personalCenter/upgradePlan');
  };
}
