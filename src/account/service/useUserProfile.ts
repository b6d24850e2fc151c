import { useEffect, useState } from 'react';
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

  useEffect(() => {
    const show = () => setHeld({ scope, profile: readCachedUserProfile() });
    window.addEventListener(userProfileUpdatedEvent, show);
    // Another user's answer reaches nobody, and the new one's comes by the event, too.
    fetchUserProfile().then(show, () => undefined);
    return () => window.removeEventListener(userProfileUpdatedEvent, show);
  }, [scope]);
  useReturn(() => void fetchUserProfile().catch(() => undefined));
  return shown.profile;
}
