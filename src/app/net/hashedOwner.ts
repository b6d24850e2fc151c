import { identityHash } from '~/app/base/text/identityHash';
import type { BridgeUserInfo } from '~/app/host/HostAdapter';
import { getuserinfofun } from '~/app/host/hostUser';
import { resolveSessionId } from './resolveSessionId';

function ask(read: () => unknown): string {
  try {
    return String(read() ?? '');
  } catch {
    return '';
  }
}

/**
 * Whose something on this device is, without holding the id itself: the user by the first of the given members that
 * the host tells, else the session, else "".
 */
export function hashedOwner(members: readonly (keyof BridgeUserInfo)[]): string {
  const user = identityHash(
    ask(() => {
      const info = getuserinfofun();
      return members.map((name) => info[name]).find(Boolean);
    }),
  );
  if (user) return `user:${user}`;
  const session = identityHash(ask(resolveSessionId));
  return session && `session:${session}`;
}
