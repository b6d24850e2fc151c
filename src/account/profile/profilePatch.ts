import type { Fields } from '~/app/base/records/read';

/** What others call the user. */
export const MAX_NAME_LENGTH = 20;

/** What the profile on this device takes over from a change; a new name stands in place of all earlier ones. */
export const profilePatch = ({ name, avatar }: { name?: string; avatar?: string }): Fields => ({
  ...(name && { name, nickname: name, nickName: name, displayName: name, rawDisplayName: name }),
  ...(avatar && { avatar }),
});
