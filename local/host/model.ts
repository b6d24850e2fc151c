import type { Platform } from './zlobject';

/** What the page's address says of the phone. */
export const choices = new URLSearchParams(location.search);
const asked = choices.get('host');
export const platform: Platform = asked === 'ios' || asked === 'harmony' ? asked : 'android';

const systems: Record<Platform, string> = {
  android: 'Linux; Android 14; 23127PN0CC',
  ios: 'iPhone; CPU iPhone OS 17_5 like Mac OS X',
  harmony: 'Phone; OpenHarmony 5.0',
};

/** The browser names itself as the phone's own does. */
export function nameBrowser(version: string): void {
  const userAgent = `${navigator.userAgent.replace(/\([^)]*\)/, `(${systems[platform]})`)} zstock_A10_${version.split('.').join('_')}`;
  Object.defineProperty(navigator, 'userAgent', { get: () => userAgent });
}
