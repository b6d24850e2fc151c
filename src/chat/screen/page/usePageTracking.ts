import { useEffect, useRef } from 'react';
import { trackChatActionIfEnabled, trackEvent } from '~/app/host/tracking/trackingAdapter';
import { appStore } from '~/chat/engine/store/store';

declare global {
  interface Window {
    /** The conversation that the user chose in the drawer last. */
    __digitalHomeHistoryContext?: string;
  }
}

const ENTERED = 'zolt-orvex-home-first-enter-log';

/** Once per session of the browser. */
function trackFirstEntry(): void {
  try {
    if (sessionStorage.getItem(ENTERED) === '1') return;
    trackEvent('chat.enter');
    sessionStorage.setItem(ENTERED, '1');
  } catch (error) {
    console.error('First entry could not be noted', error);
  }
}

function entryMethod(contextId: string): string {
  const { qaList } = appStore.getState().a2a;
  if (qaList.length > 0 && !qaList[0].isSaved) return '由发送对话进入';
  if (window.__digitalHomeHistoryContext !== contextId) return '其他';
  delete window.__digitalHomeHistoryContext;
  return '点击历史对话进入';
}

function noteChosenConversation({ detail }: CustomEvent<{ action?: string; item?: { contextId?: string } }>) {
  if (detail?.action === 'select' && detail.item?.contextId) {
    window.__digitalHomeHistoryContext = detail.item.contextId;
  }
}

interface ShownView {
  /** Only the assistant's home counts its views, and only once they are there. */
  isCounted: boolean;
  hasPerson: boolean;
  /** "" while nothing was asked. */
  contextId: string;
}

export function usePageTracking({ isCounted, hasPerson, contextId }: ShownView): void {
  useEffect(() => {
    trackFirstEntry();
    const listener = noteChosenConversation as unknown as EventListener;
    window.addEventListener('orvex:drawer-action', listener);
    return () => window.removeEventListener('orvex:drawer-action', listener);
  }, []);

  const counted = useRef('');
  useEffect(() => {
    const view = `${hasPerson} ${contextId || 'new'}`;
    if (!isCounted || counted.current === view) return;
    counted.current = view;
    if (contextId) trackChatActionIfEnabled('detailView', { entry_method: entryMethod(contextId) });
    else {
      const page_type = hasPerson ? '专业人士的新建对话' : 'orvex的新建对话';
      trackChatActionIfEnabled('newView', { page_type });
    }
  }, [isCounted, hasPerson, contextId]);
}
