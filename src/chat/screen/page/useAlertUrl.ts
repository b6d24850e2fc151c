import { useEffect } from 'react';
import { useSelector } from 'react-redux';
import type { ConversationState } from '~/chat/engine/store/ConversationStore';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { getAgentAlertUrl } from '~/chat/engine/services/getAgentAlertUrl';
import { appStore } from '~/chat/engine/store/store';

/** Keeps in the store where the agent tells of ended research; deep research hands it over with the question. */
export function useAlertUrl(): void {
  const agentId = useSelector(({ a2a }: ConversationState) => a2a.qaContextInfo.agentId);
  useEffect(() => {
    let isOver = false;
    const store = (url = '') => !isOver && appStore.dispatch(a2aActions.setAlertUrl(url));
    if (agentId)
      getAgentAlertUrl(agentId).then(
        (reply) => store(reply?.data?.url),
        () => store(),
      );
    else store();
    return () => {
      isOver = true;
    };
  }, [agentId]);
}
