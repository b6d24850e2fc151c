import { getDeviceInfo } from './hostBridge';
import { getuserinfofun } from './hostUser';
import { isIosDevice } from './userAgent';

export type HostPlatform = 'ios' | 'android' | 'harmony' | 'unknown';

/** "v26_7-1" gives 26, 7, 1. */
const partsOf = (version: string): number[] =>
  version.split(/[._-]/).map((part) => Number(/\d+/.exec(part)?.[0] ?? 0));

/** By numbers, so that 26.10 comes after 26.9; what is missing counts as 0. */
export function compareVersions(a = '', b = ''): 1 | 0 | -1 {
  const [left, right] = [partsOf(a), partsOf(b)];
  for (let index = 0; index < Math.max(left.length, right.length); index += 1) {
    const difference = (left[index] ?? 0) - (right[index] ?? 0);
    if (difference !== 0) return difference > 0 ? 1 : -1;
  }
  return 0;
}

/** "" without a host, and as long as the host doesn't say. */
export const getHostAppVersion = (): string => String(getuserinfofun().version ?? '').trim();

export function detectHostPlatform(): HostPlatform {
  if (isIosDevice()) return 'ios';
  const os = String(getDeviceInfo().os ?? '').toLowerCase();
  if (os === 'harmonyos') return 'harmony';
  return os === 'android' || /Android/i.test(navigator.userAgent) ? 'android' : 'unknown';
}

/** Newer hosts leave the title bar to the page. */
export function supportsRouteHeader(version = getHostAppVersion()): boolean {
  if (!version) return false;
  switch (detectHostPlatform()) {
    case 'ios':
      return compareVersions(version, '26.6.3') > 0;
    case 'android':
      return compareVersions(version, '26.7.4') > 0;
    case 'harmony':
      return compareVersions(version, '26.7.2') >= 0;
    case 'unknown':
      return false;
  }
}
