import { type Fields, isRecord, recordOf } from '~/app/base/records/read';
import { toBooleanFlag } from '~/app/base/records/toBooleanFlag';
import { assertWriteConfirmed } from '~/app/net/assertWriteConfirmed';
import { callService } from '~/app/net/callService';
import { assertCodeZero } from './assertCodeZero';

/** The service's record of the user; it sends more members than the application knows. */
export interface UserInfo extends Fields {
  isInternal: boolean;
}

export const getUserInfo = (signal?: AbortSignal): Promise<UserInfo> =>
  callService({
    signal,
    url: '/api/v0/user/info',
    read: (data, reply) => {
      assertWriteConfirmed(reply);
      if (!isRecord(data) || data === reply) throw new Error('Invalid user info response');
      return { ...data, isInternal: toBooleanFlag(data.isInternal) };
    },
  });

/** Changes what others see of the user. */
export const updateUserProfile = (
  patch: { name?: string; avatar?: string },
  signal?: AbortSignal,
): Promise<void> =>
  callService({
    url: '/api/v0/user/info/update',
    method: 'POST',
    params: patch,
    signal,
    read: (_data, reply) => void assertWriteConfirmed(reply),
  });

export interface UserSetting {
  /** Whether the assistant may remember. */
  memorySwitch: 0 | 1;
  conversationMode: string;
}

/** This service's yes is 0; it uses 200 for what it hasn't carried out. */
function assertSetting(reply: unknown): void {
  const { code, error, data } = recordOf(reply);
  if (String(code) !== '0' || error || data === false)
    throw new Error('User setting response did not confirm success');
}

export const getUserSetting = (): Promise<Partial<UserSetting>> =>
  callService({
    url: '/api/v0/user/setting',
    read: (data, reply) => {
      assertSetting(reply);
      if (!isRecord(data) || data === reply)
        throw new Error('User setting response requires an object data field');
      return data;
    },
  });

export const updateUserSetting = (setting: Partial<UserSetting>): Promise<void> =>
  callService({
    url: '/api/v0/user/setting/update',
    method: 'POST',
    params: setting,
    read: (_data, reply) => assertSetting(reply),
  });

/** Its refusals carry words for the user. */
const postForEmail = (url: string, params: object): Promise<void> =>
  callService({ url, method: 'POST', params, read: assertCodeZero });

export const sendEmailBindCode = (email: string): Promise<void> =>
  postForEmail('/api/v1/users/email/bind/send-code', { email });

export const bindEmail = (email: string, verifyCode: string): Promise<void> =>
  postForEmail('/api/v1/users/email/bind', { email, verifyCode });

/** The link that invites others; "" when the user has none. */
export const getReferralLink = (): Promise<string> =>
  callService({
    url: '/api/referral/link',
    read: (data, reply) =>
      [data, recordOf(reply).result].find((link) => typeof link === 'string')?.trim() ?? '',
  });

/** Says whose invitation the user has followed. Refusals carry words for the user. */
export const bindReferralCode = (referralCode: string): Promise<void> =>
  callService({
    url: '/api/referral/bind',
    method: 'POST',
    params: { referralCode },
    read: (_data, reply) => void assertWriteConfirmed(reply),
  });
