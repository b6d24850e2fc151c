import { getAccountScope, isAccountScopeReadable, watchAccount } from '~/app/net/accountScope';
import type { Meeting } from '../../records/Meeting';
import { RELATION } from '../../records/Meeting';
import { sameMeetingKey } from '../../records/publicIdOf';
import { changeMeetingStar, type StarChange } from './changeMeetingStar';
import { loadMembershipRecords, readMembershipRecords } from './loadMembershipRecords';

/** What all screens of the page know of the user's stars. */
export interface MeetingStars {
  /** His subscriptions and favourites; absent until they are known. */
  memberships?: readonly Meeting[];
  /** Meetings whose change is under way, by `sameMeetingKey`. */
  pending: ReadonlySet<string>;
  /** Grows with every change that has come to an end: the user's own lists are others by then. */
  changes: number;
}

const NOTHING: MeetingStars = { pending: new Set(), changes: 0 };

let stars = NOTHING;
let request: symbol | undefined;
const listeners = new Set<() => void>();
let unwatch: (() => void) | undefined;

function set(next: Partial<MeetingStars>): void {
  stars = { ...stars, ...next };
  for (const tell of listeners) tell();
}

function forget(): void {
  request = undefined;
  set({ ...NOTHING, changes: stars.changes });
}

export const readMeetingStars = (): MeetingStars => stars;

export function watchMeetingStars(tell: () => void): () => void {
  unwatch ??= watchAccount((change) => change === 'user' && forget());
  listeners.add(tell);
  return () => {
    listeners.delete(tell);
  };
}

/** Takes what lists have brought along, else asks. Without an answer everything stays as it is. */
export async function refreshMeetingStars(language: string): Promise<void> {
  const scope = getAccountScope();
  const mine = Symbol(language);
  request = mine;
  const known = readMembershipRecords(language);
  if (known) return void (known !== stars.memberships && set({ memberships: known }));
  const memberships = await loadMembershipRecords(language).catch(() => undefined);
  if (memberships && request === mine && isAccountScopeReadable(scope)) set({ memberships });
}

/** The change as the user's records will tell it, once they have come. */
function withChange(memberships: readonly Meeting[], meeting: Meeting): Meeting[] {
  const others = memberships.filter((record) => sameMeetingKey(record) !== sameMeetingKey(meeting));
  if (!meeting.isSubscribed && !meeting.isFavorite) return others;
  return [
    ...others,
    { ...meeting, relationType: meeting.isSubscribed ? RELATION.subscription : undefined, isSample: false },
  ];
}

/** A tap on a star. Rejects when it has failed; nothing while a tap before it is still at work. */
export async function toggleMeetingStar(meeting: Meeting, language: string): Promise<StarChange | undefined> {
  const key = sameMeetingKey(meeting);
  if (stars.pending.has(key)) return undefined;
  const scope = getAccountScope();
  set({ pending: new Set([...stars.pending, key]) });
  try {
    const change = await changeMeetingStar(meeting, language);
    if (!isAccountScopeReadable(scope)) return undefined;
    if (change && stars.memberships) {
      request = undefined;
      set({ memberships: withChange(stars.memberships, change.meeting) });
    }
    return change;
  } finally {
    if (isAccountScopeReadable(scope)) {
      set({
        pending: new Set([...stars.pending].filter((other) => other !== key)),
        changes: stars.changes + 1,
      });
      void refreshMeetingStars(language);
    }
  }
}
