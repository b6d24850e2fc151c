import { type Meeting, RELATION } from '../Meeting';
import { sameMeetingKey } from '../publicIdOf';
import { isAiListenMeeting, isMineMeeting } from './meetingOwnership';

const withSubscription = (meeting: Meeting): Meeting => ({
  ...meeting,
  isSubscribed: Number(meeting.relationType) === RELATION.subscription,
});

/** A favourite that is also subscribed to is one meeting, with the fields of the subscription. */
function mergeSubscriptionsWithFavorites(subscriptions: Meeting[], favorites: Meeting[]): Meeting[] {
  const rest = new Map<string, Meeting>();
  for (const meeting of favorites) {
    const key = sameMeetingKey(meeting);
    const first = rest.get(key) ?? { ...meeting, isSubscribed: false };
    rest.set(key, { ...first, isFavorite: first.isFavorite || meeting.isFavorite });
  }
  const merged = subscriptions.map((meeting) => {
    const favorite = rest.get(sameMeetingKey(meeting));
    return { ...withSubscription(meeting), isFavorite: meeting.isFavorite || !!favorite?.isFavorite };
  });
  for (const meeting of subscriptions) rest.delete(sameMeetingKey(meeting));
  return [...merged, ...rest.values()];
}

/** The user's own list, of the three that the service keeps. */
export function mergeMineLists(mine: Meeting[], favorites: Meeting[], ai: Meeting[]): Meeting[] {
  const listened = new Map(
    [...mine, ...ai].filter(isAiListenMeeting).map((meeting) => [sameMeetingKey(meeting), meeting]),
  );
  const isOther = (meeting: Meeting) => !isAiListenMeeting(meeting);
  return [
    ...mergeSubscriptionsWithFavorites(mine.filter(isOther), favorites.filter(isOther)),
    ...[...listened.values()].map(withSubscription),
  ].filter(isMineMeeting);
}
