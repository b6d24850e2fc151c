import { useCallback, useEffect, useState } from 'react';
import { isAccountScopeReadable, watchAccount } from '~/app/net/accountScope';
import { useAccountScope } from '~/app/net/useAccountScope';
import { useReturn } from '~/ui/useReturn';
import {
  fetchUserProfile,
  readCachedUserProfile,
  type UserProfile,
  userProfileUpdatedEvent,
} from './userProfileCache';

/** The present user's profile: what is known at once, then what the service says. */
export function useUserProfile(): UserProfile {
  const { scope } = useAccountScope();
  const [held, setHeld] = useState(() => ({ scope, profile: readCachedUserProfile() }));
  const shown = held.scope === scope ? held : { scope, profile: readCachedUserProfile() };
  if (shown !== held) setHeld(shown);

  const load = useCallback(async () => {
    const profile = await fetchUserProfile().catch(() => null);
    // Drawn anew also when nothing has come: what was known may have become too old to be trusted.
    if (profile && isAccountScopeReadable(scope)) setHeld({ scope, profile: { ...profile } });
  }, [scope]);
  useEffect(() => {
    const show = () => setHeld({ scope, profile: readCachedUserProfile() });
    window.addEventListener(userProfileUpdatedEvent, show);
    void load();
    return () => window.removeEventListener(userProfileUpdatedEvent, show);
  }, [scope, load]);
  // His name and number come from the phone.
  useEffect(() => watchAccount((change) => change === 'name' && void load()), [load]);
  useReturn(load);
  return shown.profile;
}
