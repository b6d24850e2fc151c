import { getuserinfofun } from '~/app/host/hostUser';

/** Files on the device belong to whoever is signed in; "device" when the host names nobody. */
export function currentFilesOwner(): string {
  const { loginname, userid, id, phone, accountID } = getuserinfofun();
  return String([loginname, userid, id, phone, accountID].find(Boolean) ?? 'device');
}
