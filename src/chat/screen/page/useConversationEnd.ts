import { useEffect } from 'react';
import { useAccountScope } from '~/app/net/useAccountScope';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { appStore } from '~/chat/engine/store/store';
import { resetConversation } from '~/chat/session/resetConversation';

/** The next visit, and the next account, begin with a fresh conversation; an expert that was chosen stays. */
export function useConversationEnd(): void {
  const { scope } = useAccountScope();
  useEffect(
    () => () => {
      resetConversation({ keepsAgent: !!appStore.getState().a2a.activeSubAgent });
      appStore.dispatch(a2aActions.setShowShareFlag(false));
    },
    [scope],
  );
}
