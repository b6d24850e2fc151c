import type { BridgeUserInfo } from '../HostAdapter';
import { askHost, hasHostMember, tellHost } from '../zlobject';

const HOST_CAPABILITIES = [
  'share.image',
  'share.link',
  'file.pick.document',
  'file.pick.image',
  'file.pick.camera',
  'storage.native',
  'language.native',
  'tracking.native',
  'page.title',
  'page.command-jump',
  'privacy.permission',
  'download.native',
] as const;

export type HostCapability = (typeof HOST_CAPABILITIES)[number];

/** The host marks the user agent with "zstock_", its kind and its version: "zstock_S12_26_9_2". */
const HOST_TOKEN = /\bzstock_[^\s_]+_[^\s_]+_\S+/i;

/** What the page runs in, as it is at this moment. */
export function detectHost() {
  const isPresent = window.zlobject !== undefined;
  const hostName = /zstock_S12/i.test(navigator.userAgent) ? 'qarnapp' : 'orvexapp';
  const version = isPresent ? (HOST_TOKEN.exec(navigator.userAgent)?.[0] ?? '') : '';
  return {
    isHostApp: (): boolean => isPresent,
    getHostName: (): 'qarnapp' | 'orvexapp' | 'browser' => (isPresent ? hostName : 'browser'),
    getHostVersion: (): string => version,
    hasCapability: (name: HostCapability): boolean => isPresent && HOST_CAPABILITIES.includes(name),
  };
}

export function getBridgeUserInfo(): BridgeUserInfo | null {
  try {
    const reply = askHost('shellreq', '{"operate":"getuserinfo"}');
    const info: BridgeUserInfo | null = typeof reply === 'string' && reply ? JSON.parse(reply) : reply;
    return info && typeof info === 'object' ? info : null;
  } catch {
    return null;
  }
}

/** The host's reply as it came: some hosts wrap the id, and `resolveSessionId` unwraps it. */
export const getSessionId = (): unknown => askHost('shellreq', '{"operate":"getsessionid"}') || '';

/** Whether the host was asked; it answers later, through `refreshSessionCallback`. */
export function refreshSession(): boolean {
  if (hasHostMember('refreshSession')) return tellHost('refreshSession');
  return tellHost(hasHostMember('shellreq') ? 'shellreq' : 'shell_Req', '{"operate":"refreshSession"}');
}

/** Whether the host has taken it: one that refuses says so. */
export function logout(): boolean {
  try {
    return hasHostMember('logout') && window.zlobject?.logout?.() !== false;
  } catch {
    return false;
  }
}
