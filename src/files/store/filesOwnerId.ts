import { signedInUser } from '~/app/net/signedInUser';

/** Files on the device belong to whoever is signed in; "device" when the host names nobody. */
export const filesOwnerId = (): string => signedInUser() || 'device';
