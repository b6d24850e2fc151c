import { getStoredItem, removeStoredItem, setStoredItem } from '~/app/host/hostBridge';
import { hashedOwner } from '~/app/net/hashedOwner';
import type { DevicePlace } from '~/app/net/phoneAndPage';

const NAMESPACE = 'ZoltSearch.MobileWeb.Meeting';

/** Whose the meetings are that are kept; "" when nobody is known. */
export const meetingCacheIdentity = (): string =>
  hashedOwner(['userid', 'userId', 'id', 'accountID', 'loginname', 'phone']);

/** A phone that only reads or only writes would keep what is long over. */
function canKeep(): boolean {
  const host = window.zlobject;
  return !host || (!!host.getData && !!host.saveData);
}

/** Where the phone keeps something of meetings: under one key for all, or under one for each owner. */
export const meetingStorage = (
  name: string,
  keyOf: (identity: string) => string,
  namespace = NAMESPACE,
): DevicePlace => ({
  name,
  read: (identity) => (canKeep() && getStoredItem(namespace, keyOf(identity))) || '',
  write: (identity, text) => {
    if (!canKeep()) return;
    if (text) setStoredItem(namespace, keyOf(identity), text);
    else removeStoredItem(namespace, keyOf(identity));
  },
});
