/*
 * Asks the host to show the add sheet and waits for its answer as a window event. Opening posts
 * the composer's state and starts a timer; a reply stops the timer, and a closing, selecting or
 * picking reply goes to `onEnd`. If nothing comes in time, the request is withdrawn and the result
 * turns false, so the page draws its own sheet.
 */
import { useEffect, useLayoutEffect, useRef, useState } from 'react';
import { appStore } from '~/chat/engine/store/store';
import { hasAttachment } from '../modes/hasAttachment';
import type { ComposerPageReply, ComposerState } from '../nativePage/ComposerPageRequest';

/** Whoever has tapped waits: the page's own sheet is there at once. */
const READY_LIMIT_MS = 2000;

/**
 * Either the flag or a version of at least 2 is enough; a missing version counts as 0. Undefined
 * means that the page has to draw the sheet.
 */
function findHandler() {
  const isSupported = window.__orvexComposerPageSupported || (window.__orvexComposerPageVersion ?? 0) >= 2;
  return isSupported && !window.__orvexComposerStandalone
    ? window.webkit?.messageHandlers?.orvexRemake
    : undefined;
}

function composerState(): ComposerState {
  const { orvexConfigs, selectedSkills, activeSubAgent, sessionMode, qaList, chatDoc } =
    appStore.getState().a2a;
  return {
    chatMode: orvexConfigs.chatMode,
    selectedSkills,
    activeSubAgent,
    sessionMode,
    hasHistory: qaList.length > 0,
    hasAttachment: hasAttachment(chatDoc),
  };
}

export type NativeSheetEnding = Extract<ComposerPageReply, { action: 'close' | 'select' | 'pick' }>;

/**
 * Has the host show the add sheet, in a web view over its own controls. True while it does; where it can't, the page
 * shows the sheet itself.
 */
export function useNativeAddSheet(
  isWanted: boolean,
  sheet: ComposerState,
  onEnd: (ending: NativeSheetEnding) => void,
): boolean {
  // The effect depends on `isWanted` alone, so that a render with new props doesn't reopen the
  // sheet. It reads the newest props and callback from here.
  const latest = useRef({ sheet, onEnd });
  useLayoutEffect(() => {
    latest.current = { sheet, onEnd };
  });
  const [hasFailed, setHasFailed] = useState(false);

  useEffect(() => {
    const handler = isWanted ? findHandler() : undefined;
    if (!handler) return undefined;
    let isOpen = true;
    // Posts just while the sheet counts as open. After a final reply or a timeout, the cleanup
    // thus sends no second message.
    const withdraw = () => {
      if (isOpen) handler.postMessage?.({ action: 'composerAddPage', visible: false });
      isOpen = false;
    };
    const timer = setTimeout(() => {
      withdraw();
      setHasFailed(true);
    }, READY_LIMIT_MS);
    const handleReply = (event: Event) => {
      // Other sheets of the host name whose they are.
      const reply = Object((event as CustomEvent).detail) as ComposerPageReply & {
        clientId?: string;
        menuId?: string;
      };
      if (!isOpen || reply.clientId || reply.menuId) return;
      // Any reply of this sheet shows that the host is there, so the limit no longer applies, even
      // if the reply doesn't end the sheet.
      clearTimeout(timer);
      if (reply.action !== 'close' && reply.action !== 'select' && reply.action !== 'pick') return;
      isOpen = false;
      latest.current.onEnd(reply);
    };
    window.addEventListener('orvex:composer-page-action', handleReply);
    // Posted after the listener is in place, so no answer is missed. The caller's sheet settings
    // override store fields of the same name.
    handler.postMessage?.({
      action: 'composerAddPage',
      visible: true,
      state: { ...composerState(), ...latest.current.sheet },
    });
    return () => {
      clearTimeout(timer);
      window.removeEventListener('orvex:composer-page-action', handleReply);
      withdraw();
      // The next opening tries the host again.
      setHasFailed(false);
    };
  }, [isWanted]);
  // Looks for the handler during render, so the page's sheet doesn't flash up before the effect
  // has run.
  return isWanted && !hasFailed && !!findHandler();
}
