import { useCallback, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { appStore } from '~/chat/engine/store/store';
import { useDelayedCloseNotice } from '~/ui/useDelayedCloseNotice';
import {
  type ComposerPageReply,
  type ComposerPageRequest,
  type ComposerState,
  readComposerPageRequest,
} from './ComposerPageRequest';

interface PageView {
  /** Each opening draws the sheet anew; 0 while there is none. */
  openCount: number;
  request?: ComposerPageRequest;
  isVisible: boolean;
}

const EMPTY: PageView = { openCount: 0, isVisible: false };

const ENDING: ComposerPageReply['action'][] = ['close', 'select', 'pick'];

/** Frames stand still in a web view that the host hasn't shown yet. */
const FRAMES_LIMIT_MS = 150;

const post = (message: object) => window.webkit?.messageHandlers?.orvexComposerPage?.postMessage?.(message);

/** This web view has a store of its own: the sheet reads the other page's choices from it. */
function mirrorComposer({ chatMode, selectedSkills, activeSubAgent, sessionMode }: ComposerState): void {
  const { dispatch } = appStore;
  if (chatMode !== undefined) dispatch(a2aActions.setOrvexConfigs({ chatMode }));
  dispatch(a2aActions.setSelectedSkills(selectedSkills));
  dispatch(a2aActions.setActiveSubAgent(activeSubAgent));
  dispatch(a2aActions.setSessionMode(sessionMode));
}

/** Calls `act` once what was drawn last is on the screen. Returns its undo. */
function afterDrawing(act: () => void): () => void {
  let frame = requestAnimationFrame(() => {
    frame = requestAnimationFrame(finish);
  });
  const timer = setTimeout(finish, FRAMES_LIMIT_MS);
  function cancel() {
    cancelAnimationFrame(frame);
    clearTimeout(timer);
  }
  function finish() {
    cancel();
    act();
  }
  return cancel;
}

/**
 * The host's requests and this page's replies: one request at a time, with one ending reply at most and nothing after
 * it.
 */
export function useComposerPage() {
  const [view, setView] = useState(EMPTY);
  const { request, openCount } = view;
  /** Of the request that still waits for its end. */
  const openId = useRef<ComposerPageRequest['requestId']>(undefined);

  const hide = useCallback(() => setView((current) => ({ ...current, isVisible: false })), []);
  /** False for whoever comes too late. */
  const reply = (answer: ComposerPageReply): boolean => {
    if (openId.current === undefined || openId.current !== request?.requestId) return false;
    const { requestId, menuId, kind } = request;
    if (ENDING.includes(answer.action)) {
      openId.current = undefined;
      hide();
    }
    post({ ...answer, requestId, ...(menuId && { menuId }), ...(kind === 'chat-share' && { kind }) });
    return true;
  };
  const latestReply = useRef(reply);
  useLayoutEffect(() => {
    latestReply.current = reply;
  });
  const notice = useDelayedCloseNotice(request?.requestId, hide, () => reply({ action: 'close' }));
  const { cancel } = notice;

  useLayoutEffect(() => {
    const handlers: Record<string, (detail: unknown) => void> = {
      'orvex:composer-page-open': (detail) => {
        const next = readComposerPageRequest(detail);
        cancel();
        openId.current = next.requestId;
        if (next.kind === 'composer-add') mirrorComposer(next);
        setView((current) => ({ request: next, openCount: current.openCount + 1, isVisible: false }));
      },
      'orvex:composer-page-update': (detail) => {
        const next = readComposerPageRequest(detail);
        if (openId.current === undefined || next.requestId !== openId.current) return;
        setView((current) => ({ ...current, request: next }));
      },
      'orvex:composer-page-hide': () => {
        cancel();
        openId.current = undefined;
        setView(EMPTY);
      },
    };
    const handle = (event: Event) => handlers[event.type]((event as CustomEvent<unknown>).detail);
    for (const name of Object.keys(handlers)) window.addEventListener(name, handle);
    post({ action: 'prepared' });
    return () => {
      for (const name of Object.keys(handlers)) window.removeEventListener(name, handle);
    };
  }, [cancel]);

  const requestId = request?.requestId;
  useEffect(() => {
    if (!openCount) return undefined;
    return afterDrawing(() => {
      if (latestReply.current({ action: 'ready' })) setView((current) => ({ ...current, isVisible: true }));
    });
  }, [openCount, requestId]);

  return { ...view, reply, close: notice.close, afterClose: notice.afterClose };
}
