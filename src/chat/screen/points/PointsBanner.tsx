import { useEffect, useRef } from 'react';
import { useSelector } from 'react-redux';
import { AccountType, useAccountType } from '~/account/service/accountType';
import type { ConversationState } from '~/chat/engine/store/ConversationStore';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { fetchPointsBalance, isLowBalance, isOrvexProduct } from '~/chat/engine/conversation/pointsBalance';
import { appStore } from '~/chat/engine/store/store';
import { useReturn } from '~/ui/useReturn';
import type { ChatPageState } from '../page/useChatPage';
import { LowPointsBanner } from './LowPointsBanner';
import { useRecharge } from './useRecharge';

/** Asked again after every answer, since answers cost points. */
function useBalance(isCounted: boolean): number | null {
  const contextId = useSelector(({ a2a }: ConversationState) => a2a.contextId);
  const isAnswering = useSelector(({ a2a }: ConversationState) => a2a.chatLoading);
  const wasAnswering = useRef(isAnswering);
  useEffect(() => {
    const hasEnded = wasAnswering.current && !isAnswering;
    wasAnswering.current = isAnswering;
    if (!isCounted || isAnswering) return undefined;
    let isOver = false;
    void fetchPointsBalance({ force: hasEnded }).then(
      (balance) => isOver || appStore.dispatch(a2aActions.setPointsBalance(balance)),
    );
    return () => {
      isOver = true;
    };
  }, [isCounted, isAnswering, contextId]);
  // Points may have come or gone on another page of the phone, which shares no memory with this one.
  useReturn(() => {
    if (!isCounted || isAnswering) return;
    void fetchPointsBalance({ force: true }).then((balance) =>
      appStore.dispatch(a2aActions.setPointsBalance(balance)),
    );
  });
  return useSelector(({ a2a }: ConversationState) => a2a.pointsBalance);
}

/** Stands in the input bar of a conversation that costs points. */
export function PointsBanner({ page }: { page: ChatPageState }) {
  const recharge = useRecharge(page);
  const isCounted = useSelector(({ a2a }: ConversationState) =>
    isOrvexProduct(a2a.qaContextInfo.businessCode),
  );
  const balance = useBalance(isCounted);
  const isEnterprise = useAccountType() === AccountType.ENTERPRISE;
  return (
    <LowPointsBanner
      visible={isCounted && isLowBalance(balance)}
      isEnterprise={isEnterprise}
      onClick={recharge}
    />
  );
}
