import { useEffect } from 'react';
import { appStore } from '~/chat/engine/store';
import { resetConversation } from '../session/resetConversation';

/** Whoever leaves the page finds a fresh conversation next time, with the expert that was chosen. */
export function useConversationEnd(): void {
  useEffect(() => () => void resetConversation({ keepsAgent: !!appStore.getState().a2a.activeSubAgent }), []);
}
