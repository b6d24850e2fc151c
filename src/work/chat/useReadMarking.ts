import { type RefObject, useEffect, useEffectEvent } from 'react';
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
export function pickReadCandidate(list: HTMLElement): string | undefined {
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

const EVENTS = ['focus', 'online', 'orvex:page-visible', 'resize'];

/** Tells the service how far the user has read. */
export function useReadMarking({ projectId, chatId, list, isEnabled }: ReadMarking): void {
  const scope = useWorkScope();
  const isBlocked = useWorkBlocked();
  const state = useUnreadState(chatId, isEnabled);
  const isKnown = state?.group_chat_id === chatId && Number.isInteger(state.last_read_seq);
  const isActive = isEnabled && !isBlocked && isKnown;

  const isEligible = useEffectEvent(
    () =>
      canRefreshUnread() &&
      scope.get('drawerOpen') !== true &&
      !isProjectForgotten(scope, projectId) &&
      !isChatForgotten(scope, projectId, chatId),
  );
  const find = useEffectEvent(() =>
    list.current && isEligible() ? pickReadCandidate(list.current) : undefined,
  );

  useEffect(() => {
    if (!isActive) return undefined;
    const own = new AbortController();
    const identity = currentWorkIdentity();
    let reported: string | undefined;
    let frame = 0;
    let timer: ReturnType<typeof setTimeout> | undefined;

    const look = () => {
      frame = 0;
      clearTimeout(timer);
      const id = find();
      if (!id || id === reported) return;
      timer = setTimeout(() => {
        const eligible = () => !own.signal.aborted && !identity.signal.aborted && find() === id;
        if (!eligible()) return;
        reported = id;
        void markChatRead(chatId, id, { signal: own.signal, eligible });
      }, SETTLE_MS);
    };
    // Everything in the page comes by here: one look a frame is enough.
    const schedule = () => {
      frame ||= requestAnimationFrame(look);
    };
    const observer = new MutationObserver(schedule);
    observer.observe(document.body, {
      childList: true,
      subtree: true,
      attributes: true,
      attributeFilter: ['inert', 'aria-hidden'],
    });
    document.addEventListener('scroll', schedule, { capture: true, passive: true });
    document.addEventListener('visibilitychange', schedule);
    for (const event of EVENTS) window.addEventListener(event, schedule);
    schedule();
    return () => {
      own.abort();
      cancelAnimationFrame(frame);
      clearTimeout(timer);
      observer.disconnect();
      document.removeEventListener('scroll', schedule, { capture: true });
      document.removeEventListener('visibilitychange', schedule);
      for (const event of EVENTS) window.removeEventListener(event, schedule);
    };
  }, [isActive, chatId]);
}
