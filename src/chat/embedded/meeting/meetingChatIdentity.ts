import { getuserinfofun } from '~/app/host/hostUser';
import { resolveSessionId } from '~/app/net/resolveSessionId';

/** A short name for a text that doesn't give it away: its length and a 32-bit FNV-1a hash. */
function fingerprint(text: string): string {
  let hash = 0x811c9dc5;
  for (let index = 0; index < text.length; index += 1) {
    hash = Math.imul(hash ^ text.charCodeAt(index), 0x1000193) >>> 0;
  }
  return `${text.length}:${hash.toString(16).padStart(8, '0')}`;
}

function ask(read: () => unknown): string {
  try {
    return String(read() ?? '').trim();
  } catch {
    return '';
  }
}

/** Whose the conversations kept on this device are; "" when the host names nobody. It never holds the id itself. */
export function meetingChatIdentity(): string {
  const user = ask(() => {
    const { userid, userId, id, accountID } = getuserinfofun();
    return userid || userId || id || accountID;
  });
  if (user) return `user:${fingerprint(user)}`;
  const session = ask(resolveSessionId);
  return session && `session:${fingerprint(session)}`;
}
