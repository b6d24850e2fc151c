import { type RefObject, useEffect, useEffectEvent } from 'react';
import { watchReturn } from '~/app/host/page/watchReturn';
import { canRefreshUnread } from '../data/live/unreadCounts';
import { useUnreadState } from '../data/live/useUnreadState';
import { markChatRead } from '../data/live/workUnreadStore';
import { currentWorkIdentity } from '../data/requests/workIdentity';
import { isChatForgotten, isProjectForgotten, useWorkBlocked, useWorkScope } from '../data/scope/workScope';

/** What is read is in sight for so long. */
const SETTLE_MS = 200;
/** From the list's lower edge upwards, to the next message over the gap between two. */
const PROBES = [8, 24, 40, 64, 96];

/** The newest message that the user sees now: nothing lies over it. */
function pickReadCandidate(list: HTMLElement): string | undefined {
  const { left, width, bottom, top } = list.getBoundingClientRect();
  for (const distance of PROBES) {
    const y = Math.min(bottom, window.innerHeight) - distance;
    if (y < top) return undefined;
    const found = document.elementFromPoint(left + width / 2, y);
    if (!found || !list.contains(found)) return undefined;
    const id = found.closest<HTMLElement>('[data-work-message-id]')?.dataset.workMessageId;
    if (id) return id;
  }
  return undefined;
}

interface ReadMarking {
  projectId: string;
  chatId: string;
  list: RefObject<HTMLElement | null>;
  /** The list stands where the user reads. */
  isEnabled: boolean;
}

const EVENTS = ['online', 'resize'];

/** Tells the service how far the user has read. */
export function useReadMarking({ projectId, chatId, list, isEnabled }: ReadMarking): void {
  const scope = useWorkScope();
  const isBlocked = useWorkBlocked();
  const state = useUnreadState(chatId, isEnabled);
  const isKnown = state?.group_chat_id === chatId && Number.isInteger(state.last_read_seq);
  const isActive = isEnabled && !isBlocked && isKnown;

  const find = useEffectEvent(() => {
    const isEligible =
      canRefreshUnread() &&
      scope.get('drawerOpen') !== true &&
      !isProjectForgotten(scope, projectId) &&
      !isChatForgotten(scope, projectId, chatId);
    return isEligible && list.current ? pickReadCandidate(list.current) : undefined;
  });

  useEffect(() => {
    if (!isActive) return undefined;
    const own = new AbortController();
    const identity = currentWorkIdentity();
    let reported: string | undefined;
    let hasFailed = false;
    let timer: ReturnType<typeof setTimeout> | undefined;

    const report = async () => {
      const id = find();
      if (!id || id === reported) return;
      reported = id;
      const eligible = () => !own.signal.aborted && !identity.signal.aborted && find() === id;
      hasFailed = !(await markChatRead(chatId, id, { signal: own.signal, eligible }));
    };
    // Every change in the page comes by here, also each letter that somebody types: nothing is measured before it rests.
    const wait = () => {
      clearTimeout(timer);
      timer = setTimeout(() => void report(), SETTLE_MS);
    };
    const tryAgain = () => {
      if (hasFailed) reported = undefined;
      hasFailed = false;
      wait();
    };
    const observer = new MutationObserver(wait);
    observer.observe(document.body, {
      childList: true,
      subtree: true,
      attributes: true,
      attributeFilter: ['inert', 'aria-hidden'],
    });
    document.addEventListener('scroll', tryAgain, { capture: true, passive: true });
    const endReturns = watchReturn(tryAgain);
    for (const event of EVENTS) window.addEventListener(event, tryAgain);
    wait();
    return () => {
      own.abort();
      clearTimeout(timer);
      observer.disconnect();
      document.removeEventListener('scroll', tryAgain, { capture: true });
      endReturns();
      for (const event of EVENTS) window.removeEventListener(event, tryAgain);
    };
  }, [isActive, chatId]);
}
