import { useEffect, useState } from 'react';
import { watchAccount } from '~/app/net/accountScope';
import { meetingChatIdentity } from './meetingChatIdentity';

/** Whose conversations are shown. */
export function useChatIdentity(): string {
  const [identity, setIdentity] = useState(meetingChatIdentity);
  useEffect(() => watchAccount(() => setIdentity(meetingChatIdentity())), []);
  return identity;
}
