import { resolveSessionId } from './resolveSessionId';
import { signedInUser } from './signedInUser';

export const presentUser = () => ({ name: signedInUser(), session: resolveSessionId() });

/** Some hosts name their user only a while after the start: until then his session tells. */
export const isStillPresent = ({ name, session }: ReturnType<typeof presentUser>): boolean =>
  name ? name === signedInUser() : session === resolveSessionId();
