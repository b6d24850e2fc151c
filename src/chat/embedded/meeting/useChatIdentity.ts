import { useEffect, useState } from 'react';
import { SESSION_REFRESHED_EVENT } from '~/app/net/sessionRefreshNotifier';
import { meetingChatIdentity } from './meetingChatIdentity';

/** Whose conversations are shown. Hosts may change their user without a word, so the page looks again now and then. */
export function useChatIdentity(): string {
  const [identity, setIdentity] = useState(meetingChatIdentity);
  useEffect(() => {
    const read = () => setIdentity(meetingChatIdentity());
    const events = ['focus', 'storage', SESSION_REFRESHED_EVENT];
    for (const event of events) window.addEventListener(event, read);
    document.addEventListener('visibilitychange', read);
    return () => {
      for (const event of events) window.removeEventListener(event, read);
      document.removeEventListener('visibilitychange', read);
    };
  }, []);
  return identity;
}
