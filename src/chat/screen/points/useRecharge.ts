import { useLocation, useNavigate } from 'react-router';
import { draftState } from '../opening/useReturnedDraft';
import type { ChatPageState } from '../page/useChatPage';

type ChatToLeave = Pick<ChatPageState, 'inputRef' | 'place' | 'contextId' | 'hasQuestions'>;

/** Leads to new points. The chat's address keeps what the way back needs: the conversation and what was typed. */
export function useRecharge({ inputRef, place, contextId, hasQuestions }: ChatToLeave): () => void {
  const navigate = useNavigate();
  const { pathname } = useLocation();
  return () => {
    const query = new URLSearchParams(place.query);
    if (hasQuestions && !place.isWorkAgent) query.set('contextId', contextId);
    const state = draftState(inputRef.current?.getDraft() ?? '');
    void navigate({ pathname, search: String(query) }, { replace: true, state });
    void navigate('/personalCenter/upgradePlan');
  };
}
