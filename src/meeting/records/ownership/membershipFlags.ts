import { type Meeting, RELATION } from '../Meeting';
import { publicIdOf } from '../publicIdOf';

type Membership = Pick<Meeting, 'amtgId' | 'isSubscribed' | 'isFavorite'>;

/** What the user's own records say of each public meeting. */
function membershipsOf(records: readonly Meeting[]): Map<string, Membership> {
  const memberships = new Map<string, Membership>();
  for (const record of records) {
    const key = record.isSample ? '' : publicIdOf(record);
    if (!key) continue;
    const known = memberships.get(key) ?? { isSubscribed: false, isFavorite: false };
    const isFirstSubscription = !known.isSubscribed && Number(record.relationType) === RELATION.subscription;
    memberships.set(key, {
      ...(isFirstSubscription ? { amtgId: record.amtgId, isSubscribed: true } : known),
      isFavorite: known.isFavorite || record.isFavorite === true,
    });
  }
  return memberships;
}

/** What each meeting became last: as long as its flags stay the same, so does the object, and no row is drawn anew. */
const completed = new WeakMap<Meeting, Meeting>();

function withMembership(meeting: Meeting, memberships: Map<string, Membership>): Meeting {
  const key = publicIdOf(meeting);
  if (meeting.isSample || !key) return meeting;
  const { amtgId, isSubscribed = false, isFavorite = false } = memberships.get(key) ?? {};
  const last = completed.get(meeting);
  if (last?.amtgId === amtgId && last?.isSubscribed === isSubscribed && last.isFavorite === isFavorite)
    return last;
  const next = { ...meeting, amtgId, isSubscribed, isFavorite, isFavoriteKnown: true };
  completed.set(meeting, next);
  return next;
}

/** Completes a list of public meetings by what the user has subscribed to and marked. */
export function applyMembershipFlagsToList(
  list: readonly Meeting[],
  records: readonly Meeting[] | undefined,
): Meeting[] {
  if (!records) return [...list];
  const memberships = membershipsOf(records);
  return list.map((meeting) => withMembership(meeting, memberships));
}

export const applyMembershipFlags = (meeting: Meeting, records: readonly Meeting[] | undefined): Meeting =>
  records ? withMembership(meeting, membershipsOf(records)) : meeting;
