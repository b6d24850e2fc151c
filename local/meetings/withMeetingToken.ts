import type { Call, Handler } from '../service';
import type { User } from '../world';

export const answered = (data: unknown = null) => ({ code: 0, msg: 'success', data });
export const refused = (code: number, bizMsg: string, data: unknown = null) => ({ code, bizMsg, data });

export const fieldsOf = ({ body }: Call) => Object(body) as Record<string, unknown>;

/** One for each session. */
export const tokenOf = ({ headers }: Call): string =>
  `token-${Buffer.from(String(headers.zoltsessionid)).toString('base64url').split('').reverse().join('')}`;

/** The service answers nobody without the token of the present session, not even about public meetings. */
export const withMeetingToken =
  (handler: (call: Call, user: User) => unknown): Handler =>
  (call) => {
    if (!call.user || call.headers.usertoken !== tokenOf(call)) return refused(401, 'userToken 无效');
    return call.headers.version ? handler(call, call.user) : refused(400, '缺少版本号');
  };
