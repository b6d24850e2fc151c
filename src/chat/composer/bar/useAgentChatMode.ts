import { useEffect } from 'react';
import { FLOW_TYPE_MAP } from '~/app/base/conversation/chatConstants';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { appStore } from '~/chat/engine/store/store';

function setChatMode(chatMode: string): void {
  appStore.dispatch(a2aActions.setOrvexConfigs({ chatMode }));
}

/** Experts answer in agent mode: a screen with one keeps to it and gives the mode before back when it closes. */
export function useAgentChatMode(enabled = true): void {
  useEffect(() => {
    if (!enabled) return undefined;
    const { contextId, orvexConfigs } = appStore.getState().a2a;
    setChatMode(FLOW_TYPE_MAP.AGENT);
    return () => {
      // A conversation that has begun meanwhile has a mode of its own.
      if (appStore.getState().a2a.contextId === contextId) setChatMode(orvexConfigs.chatMode);
    };
  }, [enabled]);
}
