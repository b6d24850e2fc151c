import { wait } from '~/app/base/wait';
import { type AccountScope, getAccountScope, isAccountScopeCurrent } from '~/app/net/accountScope';
import { isNetworkFailure } from '~/app/net/isNetworkFailure';
import { runAccountScopedRequest } from '~/app/net/runAccountScopedRequest';
import { isSessionError, withSessionRetry } from '~/app/net/sessionRecovery';
import { MEETING_REQUEST_TIMEOUT } from '../../records/MeetingServiceError';
import { unwrapMeetingReply } from '../../records/unwrapMeetingReply';
import { forgetMeetingToken, getMeetingAccessToken } from './meetingAccessToken';
import { meetingServicePaths } from './meetingServicePaths';
import { type MeetingRequestOptions, sendToMeetingService } from './sendToMeetingService';
import { withMeetingTimeout } from './withMeetingTimeout';

interface MeetingCallOptions extends MeetingRequestOptions {
  /** None when absent. */
  timeoutMs?: number;
  /** It changes something: after an expired session it isn't sent again. */
  writes?: boolean;
}

const LISTS: readonly string[] = [
  meetingServicePaths.amtgList,
  meetingServicePaths.liveSearch,
  meetingServicePaths.liveFavorites,
];
const LIST_RETRY_AFTER_MS = 350;

/**
 * A read that meets an expired session runs once more with the next one. A write fails, since nobody knows how far it
 * has got, but leaves a session behind that serves the next one.
 */
async function sendWithToken(
  options: MeetingCallOptions,
  scope: AccountScope,
  onSend: () => void,
): Promise<unknown> {
  let outcome: Promise<unknown> | undefined;
  const attempt = () => {
    if (outcome && options.writes) return outcome;
    outcome = getMeetingAccessToken(options.language).then((token) => {
      const look = (result: unknown) => {
        if (isSessionError(result)) forgetMeetingToken(token);
      };
      // While one waits for a token somebody else may have signed in: nobody's call goes out as another's.
      const reply = runAccountScopedRequest(() => sendToMeetingService(options, token), {
        scope,
        write: options.writes,
      });
      reply.then(look, look);
      return reply;
    });
    return outcome;
  };
  // The login has its own way out of an expired session: when it fails, that is final.
  await getMeetingAccessToken(options.language);
  onSend();
  return withSessionRetry(attempt, { source: `meeting:${options.path}`, maxRetries: 1 });
}

/** The reply as it came. */
export async function meetingRequest(options: MeetingCallOptions): Promise<unknown> {
  const scope = getAccountScope();
  let isSent = false;
  const run = () =>
    withMeetingTimeout(
      () => sendWithToken(options, scope, () => (isSent = true)),
      options.timeoutMs,
      `会议接口 ${options.path}`,
    );
  try {
    return await run();
  } catch (error) {
    const isUnanswered = isNetworkFailure(error) || Object(error).code === MEETING_REQUEST_TIMEOUT;
    if (!isSent || !isUnanswered || !LISTS.includes(options.path)) throw error;
    await wait(LIST_RETRY_AFTER_MS);
    if (!isAccountScopeCurrent(scope)) throw error;
    return run();
  }
}

/** What the reply carries; fails when it is a refusal. */
export const meetingCall = async (options: MeetingCallOptions): Promise<unknown> =>
  unwrapMeetingReply(await meetingRequest(options));
