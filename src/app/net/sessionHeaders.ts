import { resolveSessionId } from './resolveSessionId';

/** Headers by which services know the session; some read one name, some the other. */
export const sessionHeaders = (sessionId = resolveSessionId()): Record<string, string> =>
  sessionId ? { 'zolt.sessionid': sessionId, zoltsessionid: sessionId } : {};
