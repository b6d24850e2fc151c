import { getAccountScope } from '~/app/net/accountScope';
import { runAccountScopedRequest } from '~/app/net/runAccountScopedRequest';
import type { Meeting } from '../../records/Meeting';
import { applyMembershipFlags } from '../../records/ownership/membershipFlags';
import { sameMeetingKey } from '../../records/publicIdOf';
import { isMeetingStarred, planStarToggle, runStarActions } from '../../records/ownership/meetingStarState';
import {
  invalidateMeetingDetail,
  invalidateMeetingLists,
  patchMeetingInLists,
} from '../cache/meetingCacheInvalidation';
import { cancelSubscription, subscribeMeeting, toggleFavorite } from '../service/meetingActions';
import { loadMembershipRecords } from './loadMembershipRecords';

export interface StarChange {
  /** With the flags that it has now. */
  meeting: Meeting;
  /** The user is told when a favourite was added. */
  isAdded: boolean;
}

const running = new Set<string>();

const forgetStars = () => invalidateMeetingLists(['favorites', 'booked', 'mine']);

/** The record that a subscription of a moment ago has made. */
async function newSubscriptionId(meeting: Meeting, language: string): Promise<number | undefined> {
  forgetStars();
  return applyMembershipFlags(meeting, await loadMembershipRecords(language)).amtgId;
}

async function change(tapped: Meeting, language: string): Promise<StarChange> {
  const scope = getAccountScope();
  const asOwner = <T>(write: () => Promise<T>) => runAccountScopedRequest(write, { scope, write: true });
  const meeting = applyMembershipFlags({ ...tapped, isSample: false }, await loadMembershipRecords(language));
  // What he has tapped for is so already; the screen didn't know yet.
  if (isMeetingStarred(meeting) !== isMeetingStarred(tapped)) return { meeting, isAdded: false };
  const { actions, next } = planStarToggle(meeting);
  const target = meeting.liveId || meeting.id;
  try {
    await runStarActions(actions, {
      setSubscription: (value) =>
        asOwner(async () =>
          value
            ? subscribeMeeting(target, language)
            : cancelSubscription(meeting.amtgId ?? (await newSubscriptionId(meeting, language)), language),
        ),
      setFavorite: (value) => asOwner(() => toggleFavorite(target, value, language)),
    });
    const changed = {
      ...meeting,
      ...next,
      isFavoriteKnown: true,
      amtgId: next.isSubscribed ? meeting.amtgId : undefined,
    };
    const { isSubscribed, isFavorite, isFavoriteKnown, liveId, id } = changed;
    patchMeetingInLists({ ...(liveId ? { liveId } : { id }), isSubscribed, isFavorite, isFavoriteKnown });
    return {
      meeting: changed,
      isAdded: actions.some(({ type, value }) => type === 'favorite' && value),
    };
  } finally {
    // Also after a failure: nobody knows how far it has got.
    forgetStars();
    invalidateMeetingDetail(tapped.id);
    if (tapped.liveId) invalidateMeetingDetail(`live:${tapped.liveId}`);
  }
}

/**
 * What a tap on the star of a public meeting does: subscribes to what is still to come and marks it, or takes both back.
 * Nothing while a tap before it is still at work.
 */
export async function changeMeetingStar(meeting: Meeting, language: string): Promise<StarChange | undefined> {
  const key = sameMeetingKey(meeting);
  if (running.has(key)) return undefined;
  running.add(key);
  try {
    return await change(meeting, language);
  } finally {
    running.delete(key);
  }
}
