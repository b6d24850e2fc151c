import { type Meeting, RELATION } from '../Meeting';
import { asText } from '../rowValues';
import { isAiListenMeeting, isMineMeeting } from './meetingOwnership';

const withSubscription = (meeting: Meeting): Meeting => ({
  ...meeting,
  isSubscribed: Number(meeting.relationType) === RELATION.subscription,
});

/** A favourite that is also subscribed to is one meeting, with the fields of the subscription. */
function mergeSubscriptionsWithFavorites(subscriptions: Meeting[], favorites: Meeting[]): Meeting[] {
  const rest = new Map<string, Meeting>();
  for (const meeting of favorites) {
    const key = asText(meeting.liveId) || `favorite-id:${meeting.id}`;
    const first = rest.get(key) ?? { ...meeting, isSubscribed: false };
    rest.set(key, { ...first, isFavorite: first.isFavorite || meeting.isFavorite });
  }
  const merged = subscriptions.map((meeting) => {
    const favorite = rest.get(asText(meeting.liveId));
    return { ...withSubscription(meeting), isFavorite: meeting.isFavorite || !!favorite?.isFavorite };
  });
  for (const { liveId } of subscriptions) rest.delete(asText(liveId));
  return [...merged, ...rest.values()];
}

/** The user's own list, of the three that the service keeps. */
export function mergeMineLists(mine: Meeting[], favorites: Meeting[], ai: Meeting[]): Meeting[] {
  const listened = new Map<unknown, Meeting>();
  for (const meeting of [...mine, ...ai].filter(isAiListenMeeting)) {
    const key = meeting.amtgId === undefined ? meeting.id || meeting : `amtg:${meeting.amtgId}`;
    listened.set(key, meeting);
  }
  const isOther = (meeting: Meeting) => !isAiListenMeeting(meeting);
  return [
    ...mergeSubscriptionsWithFavorites(mine.filter(isOther), favorites.filter(isOther)),
    ...[...listened.values()].map(withSubscription),
  ].filter(isMineMeeting);
}
