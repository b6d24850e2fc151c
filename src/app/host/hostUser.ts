import type { BridgeUserInfo } from './HostAdapter';
import { getBridgeUserInfo } from './hostBridge';

/** Of hosts that don't tell theirs. */
const OLDEST_HOST_VERSION = '23.4.6';

/** Asks the host each time, since its user may change while the page is open. */
export const getuserinfofun = (): BridgeUserInfo => getBridgeUserInfo() ?? {};

export const getUserId = (): string => String(getuserinfofun().userid ?? '');

/** "26.9.2.1" gives "26.9.2", the form that versions are compared in. */
export const getVersionTopThree = (user = getuserinfofun()): string =>
  String(user.version || OLDEST_HOST_VERSION)
    .split('.')
    .slice(0, 3)
    .join('.');

export const getUserIsOpenUserAccount = (): boolean =>
  [true, 'YES'].includes(getuserinfofun().isOpenUser ?? false);
