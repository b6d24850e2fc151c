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
    const before = appStore.getState().a2a.orvexConfigs.chatMode;
    setChatMode(FLOW_TYPE_MAP.AGENT);
    return () => setChatMode(before);
  }, [enabled]);
}
