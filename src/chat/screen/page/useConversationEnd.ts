import { useEffect } from 'react';
import { isAccountScopeCurrent } from '~/app/net/accountScope';
import { useAccountScope } from '~/app/net/useAccountScope';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { appStore } from '~/chat/engine/store/store';
import { resetConversation } from '~/chat/session/resetConversation';

/** The next visit, and the next account, begin with a fresh conversation; an expert that was chosen stays for the same one. */
export function useConversationEnd(): void {
  const { scope } = useAccountScope();
  useEffect(
    () => () => {
      const isOtherUsers = !isAccountScopeCurrent(scope);
      const hasExpert = !!appStore.getState().a2a.activeSubAgent;
      resetConversation({ keepsAgent: hasExpert && !isOtherUsers, isOtherUsers });
      appStore.dispatch(a2aActions.setShowShareFlag(false));
    },
    [scope],
  );
}
