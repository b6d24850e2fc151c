import { recordOf } from '~/app/base/records/read';
import { getAccountScope, isAccountScopeCurrent } from '~/app/net/accountScope';
import { resolveSessionId } from '~/app/net/resolveSessionId';
import { isSessionError, refreshSessionOnce } from '~/app/net/sessionRecovery';
import { MeetingServiceError } from '../../records/MeetingServiceError';
import { asText } from '../../records/rowValues';
import { unwrapMeetingReply } from '../../records/unwrapMeetingReply';
import { meetingServicePaths } from './meetingServicePaths';
import { sendToMeetingService } from './sendToMeetingService';
import { withMeetingTimeout } from './withMeetingTimeout';

const LOGIN_LIMIT_MS = 10_000;

/** How the service itself says that it doesn't know the session. */
const SESSION_ERROR_PATTERN = /1003-207|无效\s*session(?:id)?/i;

async function loginMeetingService(language: string | undefined): Promise<string> {
  const path = meetingServicePaths.loginByMcpSession;
  const send = () =>
    sendToMeetingService({ path, body: { loginDevice: 'mcp', deviceTypeId: 6 }, language }, '');
  const reply = await withMeetingTimeout(send, LOGIN_LIMIT_MS, `会议接口 ${path}`);
  const { authToken, userToken, token } = recordOf(unwrapMeetingReply(reply));
  const found = asText(authToken) || asText(userToken) || asText(token);
  if (!found) throw new MeetingServiceError('会议服务未返回访问令牌');
  return found;
}

interface Login {
  sessionId: string;
  token: Promise<string>;
  /** Once it is there. */
  value?: string;
}

let latest: Login | undefined;

async function logIn(login: Login, language: string | undefined): Promise<string> {
  const scope = getAccountScope();
  try {
    return await loginMeetingService(language);
  } catch (error) {
    const isExpired = isSessionError(error) || SESSION_ERROR_PATTERN.test(String(Object(error).message));
    if (!isExpired || !(await refreshSessionOnce({ source: 'meeting:loginByMcpSession', error })))
      throw error;
    const sessionId = resolveSessionId();
    if (!sessionId || sessionId === login.sessionId || !isAccountScopeCurrent(scope)) throw error;
    login.sessionId = sessionId;
    return loginMeetingService(language);
  }
}

/** One token for each session of the host, asked for once by all who need it. */
export async function getMeetingAccessToken(language?: string): Promise<string> {
  const sessionId = resolveSessionId();
  if (!sessionId) throw new MeetingServiceError('未获取到 Zolt 会话，请重新登录后重试');
  if (latest?.sessionId === sessionId) return latest.token;
  const login: Login = { sessionId, token: Promise.resolve('') };
  latest = login;
  login.token = logIn(login, language).then(
    (token) => (login.value = token),
    (error: unknown) => {
      if (latest === login) latest = undefined;
      throw error;
    },
  );
  return login.token;
}

/** The service no longer takes it: the next call logs in anew, be it under the same session. */
export function forgetMeetingToken(token: string): void {
  if (latest?.value === token) latest = undefined;
}
