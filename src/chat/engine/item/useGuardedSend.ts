import { useCallback, useEffect, useRef } from 'react';
import { useSelector, useStore } from 'react-redux';
import { a2aActions } from '../store/a2aSlice';
import type { ConversationState, ConversationStore } from '../store/ConversationStore';
import { checkPointsBalance } from '../conversation/pointsBalance';
import type { QAItem } from '../conversation/QAItem';
import { revealState } from './revealState';
import { acquireSendLock, type SendLock } from '../conversation/sendLock';

/**
 * Sends a question from within an answer: one at a time, and only with points left. A check that ends after the answer
 * has left the screen sends nothing.
 */
export function useGuardedSend({ index, taskId }: QAItem, readOnly: boolean) {
  const store: ConversationStore = useStore<ConversationState>();
  const contextId = useSelector((state: ConversationState) => state.a2a.contextId);
  const heldLocks = useRef(new Set<SendLock>());

  useEffect(() => {
    const held = heldLocks.current;
    return () => {
      held.forEach((lock) => lock.release());
      held.clear();
    };
  }, [contextId, index, taskId]);

  return useCallback(
    async (send: () => void): Promise<void> => {
      // While rounds are chosen for sharing or replayed, a tap on an answer asks nothing.
      const isClosed = readOnly || store.getState().a2a.isShareFlag || revealState.get().isActive;
      const lock = isClosed ? undefined : acquireSendLock(store);
      if (!lock) return;
      const held = heldLocks.current;
      held.add(lock);
      try {
        const { businessCode } = store.getState().a2a.qaContextInfo;
        const { ok, insufficient } = await checkPointsBalance(businessCode);
        if (!held.has(lock) || !lock.isCurrent()) return;
        if (insufficient) store.dispatch(a2aActions.setShowRechargeDialog(true));
        if (ok) send();
      } finally {
        lock.release();
        held.delete(lock);
      }
    },
    [store, readOnly],
  );
}
