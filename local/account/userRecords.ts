import { users } from '../world';

/** What the user service knows of somebody, besides what the phone does. */
export interface UserRecord {
  name: string;
  /** Address of the picture; "" without one. */
  avatar: string;
  email: string;
  /** Whether the assistant may remember what the user tells it. */
  memorySwitch: 0 | 1;
  conversationMode: string;
  /** What others name to say who has invited them. */
  referralCode: string;
  /** Whose invitation the user has followed. */
  invitedBy?: string;
}

const CODES: Record<string, string> = { '100238': 'LINYUE8', '100417': 'CHENHAO6' };

/** By user id. */
const records = new Map<string, UserRecord>();

export function resetUserRecords(): void {
  for (const { userid, name } of users)
    records.set(userid, {
      name,
      avatar: '',
      email: '',
      memorySwitch: 1,
      conversationMode: 'quick_chat',
      referralCode: CODES[userid],
    });
}

resetUserRecords();

export const userRecord = (userId: string): UserRecord => records.get(userId)!;

export const hasReferralCode = (code: string): boolean =>
  [...records.values()].some(({ referralCode }) => referralCode === code);
