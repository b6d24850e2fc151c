import { getStoredItem, removeStoredItem, setStoredItem } from '~/app/host/hostBridge';
import { hashedOwner } from '~/app/net/hashedOwner';
import type { DevicePlace } from '~/app/net/phoneAndPage';
import { userKey } from '~/app/net/userKey';

const NAMESPACE = 'ZoltSearch.MobileWeb.Meeting';

/** Whose the meetings are that are kept; "" when nobody is known. */
export const meetingCacheIdentity = (): string =>
  hashedOwner(['userid', 'userId', 'id', 'accountID', 'loginname', 'phone']);

/** A phone that only reads or only writes would keep what is long over. */
function canKeep(): boolean {
  const host = window.zlobject;
  return !host || (!!host.getData && !!host.saveData);
}

const placeOf = (name: string, keyOf: (identity: string) => string, namespace = NAMESPACE): DevicePlace => ({
  name,
  read: (identity) => (canKeep() && getStoredItem(namespace, keyOf(identity))) || '',
  write: (identity, text) => {
    if (!canKeep()) return;
    if (text) setStoredItem(namespace, keyOf(identity), text);
    else removeStoredItem(namespace, keyOf(identity));
  },
});

/** Where the phone keeps the user's lists, the days that they mark in the calendar, and what he has searched for last. */
export const meetingPlaces = {
  lists: placeOf('list-cache-v1', () => 'list-cache-v1'),
  marks: placeOf('calendar-marks-v1:', (identity) => `calendar-marks-v1:${identity}`),
  searches: placeOf('result-cache-v1', () => 'result-cache-v1', `${NAMESPACE}.Search`),
};

/** What the keys of his histories begin with; those lie in the page's storage. */
export const meetingHistoryKeys = (userId: string): string =>
  userKey('orvex-meeting-search:v1', encodeURIComponent(userId), '');
