import { readPhone, write } from './phone';

const KEY = 'host:permissions';

export const permissions = (): Record<string, boolean> => ({
  notification: true,
  camera: true,
  recording: true,
  location: false,
  album: true,
  ...(JSON.parse(readPhone().storage[KEY] ?? '{}') as object),
});

/** A phone opens its own settings for the permission, where the user turns the switch and comes back. */
export function changePermission(kind: string): void {
  write('storage', KEY, JSON.stringify({ ...permissions(), [kind]: !permissions()[kind] }));
  setTimeout(() => window.dispatchEvent(new Event('focus')), 50);
}

/** How a phone with messages by name is asked for them. */
export function answerPermissions(kind?: string): void {
  if (kind) changePermission(kind);
  else
    setTimeout(() =>
      window.dispatchEvent(new CustomEvent('orvex:privacy-permissions', { detail: permissions() })),
    );
}
