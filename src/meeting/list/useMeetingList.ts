import { useEffect, useEffectEvent, useState } from 'react';
import { useLatest } from '~/app/net/useLatest';
import { showToast } from '~/ui/showToast';
import { whenReleased } from '~/ui/touch/whenReleased';
import { useReturn } from '~/ui/useReturn';
import { useBeijingToday } from '../calendar/useBeijingToday';
import { invalidateMeetingLists } from '../data/cache/meetingCacheInvalidation';
import { meetingListKey, type MeetingListQuery } from '../data/cache/meetingCacheKeys';
import { isDynamicQuery } from '../data/lists/fetchMeetingListPage';
import { loadMeetingList } from '../data/lists/loadMeetingList';
import { isLoadedAhead, loadNextPage, loadPublicList } from '../data/lists/loadPublicList';
import { getMeetingListCacheStatus } from '../data/lists/meetingListCache';
import type { MeetingListSnapshot } from '../data/lists/MeetingListSnapshot';
import { refreshMeetingStars } from '../data/stars/meetingStars';
import { meetingErrorText } from '../records/meetingErrorText';
import { isCountedFromToday } from '../records/meetingQueries';

interface Options {
  /** Whether it can be asked for by now. */
  isReady: boolean;
  /** False while something lies over the list. */
  isShown: boolean;
  /** Grows when the user's stars have changed, and his own lists with them. */
  changes: number;
  /** Grows when the list has to be asked for again, whichever it is. */
  reloads: number;
}

interface Held {
  key: string;
  snapshot?: MeetingListSnapshot;
  error?: unknown;
}

export interface ShownMeetingList extends Held {
  /** Asks the service, whatever is kept. */
  reload: () => void;
  /** Rejects when the next page can't be had. */
  loadMore: () => Promise<void>;
}

const isOwn = ({ scope }: MeetingListQuery) => scope === 'mine' || scope === 'uploads';

/** What the service has to say beyond what is kept; nothing when that is enough. */
async function loadRest(
  query: MeetingListQuery,
  { force, pages }: { force: boolean; pages?: number },
): Promise<MeetingListSnapshot | undefined> {
  const { entry, fresh, complete, todayCovered } = getMeetingListCacheStatus(query);
  const kept = entry?.value;
  const isWhole = complete || !isLoadedAhead(query);
  if (kept && isDynamicQuery(query) && (isWhole || kept.coverage)) {
    if (fresh && todayCovered) return undefined;
    // What is there serves, also when this fails.
    return loadMeetingList(query, { dynamicRefresh: true }).then(
      ({ snapshot }) => snapshot,
      () => undefined,
    );
  }
  if (kept && fresh && isWhole) return undefined;
  if (isOwn(query)) return (await loadMeetingList(query, { force })).snapshot;
  return loadPublicList(query, { there: fresh ? kept : undefined, pages });
}

/** Brings a list on the screen: what is kept of it at once, then what the service says, as far as that is needed. */
export function useMeetingList(
  query: MeetingListQuery,
  { isReady, isShown, changes, reloads }: Options,
): ShownMeetingList {
  const today = useBeijingToday();
  const key = `${meetingListKey(query)}${isCountedFromToday(query.filters) ? today : ''}`;
  const latest = useLatest();
  const keptNow = () => getMeetingListCacheStatus(query).entry?.value;
  const [held, setHeld] = useState<Held>({ key: '' });
  let shown = held;
  if (held.key !== key) {
    shown = { key, snapshot: keptNow() };
    setHeld(shown);
  }
  /** Resolves once it is on the screen: a finger may be there. */
  const show = (snapshot: MeetingListSnapshot | undefined) =>
    new Promise<void>((resolve) =>
      whenReleased(() => {
        if (snapshot) setHeld((before) => (before.key === key ? { key, snapshot } : before));
        resolve();
      }),
    );

  const load = async (force: boolean) => {
    const isLatest = latest();
    if (force) invalidateMeetingLists([query.scope]);
    if (shown.error) setHeld({ key });
    const kept = keptNow();
    if (kept !== shown.snapshot) void show(kept);
    try {
      const snapshot = await loadRest(query, { force, pages: shown.snapshot?.pageInfo.pageNum });
      if (isLatest()) void show(snapshot);
    } catch (error) {
      if (!isLatest()) return;
      const rest = keptNow() ?? shown.snapshot;
      void show(rest);
      if (rest) void showToast(meetingErrorText(error));
      else setHeld({ key, error });
    }
    void refreshMeetingStars(query.language);
  };

  const start = useEffectEvent(load);
  const ownChanges = isOwn(query) && changes;
  useEffect(() => {
    if (isReady && isShown) void start(false);
  }, [key, today, isReady, isShown, ownChanges, reloads]);
  useReturn(() => {
    invalidateMeetingLists(['mine', 'favorites', 'booked'], { notifyNative: false });
    if (!isReady || !isShown) return refreshMeetingStars(query.language);
    // The public list is long, and is asked for again only when it is old. Links are the user's own: what he has deleted
    // in another page would stay, since a refresh keeps earlier days.
    return load(query.scope !== 'all');
  });

  return {
    ...shown,
    reload: () => void load(true),
    loadMore: async () => show(await loadNextPage(query, shown.snapshot)),
  };
}
