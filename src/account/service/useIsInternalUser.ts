import { useEffect } from 'react';
import { useAccountScope } from '~/app/net/useAccountScope';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { appStore } from '~/chat/engine/store/store';
import { isFreshApiProfile } from './userProfileCache';
import { useUserProfile } from './useUserProfile';

/** Whether the service has just said that the user works for the maker. The chat's skills follow it. */
export function useIsInternalUser(): boolean {
  const profile = useUserProfile();
  const { scope } = useAccountScope();
  const isInternal = profile.isInternal && isFreshApiProfile(profile);
  // Anew for each user: a logout takes the right away behind this hook's back.
  useEffect(() => void appStore.dispatch(a2aActions.setskillMapIntranet(isInternal)), [isInternal, scope]);
  return isInternal;
}
