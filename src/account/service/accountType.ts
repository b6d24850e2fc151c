import { useSyncExternalStore } from 'react';

export const AccountType = { PERSONAL: 'personal', ENTERPRISE: 'enterprise' } as const;
export type AccountType = (typeof AccountType)[keyof typeof AccountType];

/**
 * What kind of account is signed in. No service tells it yet, so every account counts as a personal one; screens
 * subscribe all the same and follow as soon as one does.
 */
export const currentAccountTypeSource = {
  initialize: (): Promise<void> => Promise.resolve(),
  subscribe: (_listener: () => void) => () => undefined,
  getSnapshot: (): AccountType => AccountType.PERSONAL,
};

export const getCurrentAccountType = () => currentAccountTypeSource.getSnapshot();

export function useAccountType(): AccountType {
  return useSyncExternalStore(currentAccountTypeSource.subscribe, currentAccountTypeSource.getSnapshot);
}
