import { hashedOwner } from '~/app/net/hashedOwner';

/** Whose the conversations kept on this device are; "" when the host names nobody. */
export const meetingChatIdentity = (): string => hashedOwner(['userid', 'userId', 'id', 'accountID']);
