import { useEffect } from 'react';
import { useNavigate } from 'react-router';
import { consumePendingAssistantNavigation } from '~/app/host/navigation/assistantNavigation';
import { watchReturn } from '~/app/host/page/watchReturn';
import { type RemakeAttachment, restoreAssistantHandoff } from '~/chat/engine/conversation/assistantHandoff';
import { appStore } from '~/chat/engine/store/store';

const EVENTS = ['storage', 'orvex:assistant-handoff'];

/** Goes on with what another page has left for this one: a conversation, or only an address. */
export function useHandoff(
  onHandoff: (path: string) => void,
  onBoard: (board: RemakeAttachment) => void,
): void {
  const navigate = useNavigate();
  useEffect(() => {
    const check = async () => {
      const restored = await restoreAssistantHandoff(appStore.dispatch, onBoard);
      if (restored) onHandoff(restored);
      const path = restored ?? consumePendingAssistantNavigation();
      if (path) void navigate(path, { replace: true });
    };
    const listener = () => void (document.hidden || check());
    listener();
    for (const event of EVENTS) window.addEventListener(event, listener);
    const endReturns = watchReturn(listener);
    return () => {
      for (const event of EVENTS) window.removeEventListener(event, listener);
      endReturns();
    };
  }, [navigate, onHandoff, onBoard]);
}
