import { meetingServiceOrigin } from '~/app/base/settings';

import { requestGet, requestOther } from '~/app/net/requestLayer';
import { SERVICE_API_VERSION } from '~/chat/engine/conversation/conversationConstants';
import { getAppLanguage } from '~/i18n/appLanguage';

export interface MeetingRequestOptions {
  /** Of `meetingServicePaths`. */
  path: string;
  /** "POST" by default. */
  method?: string;
  body?: object;
  /** The application's by default. */
  language?: string;
  headers?: Record<string, string>;
}

/** The service knows two. */
export const meetingServiceLanguage = (language: string = getAppLanguage()): 'en-US' | 'zh-CN' =>
  /^en/i.test(language) ? 'en-US' : 'zh-CN';

/** One request as it goes out; fails when the service can't be reached or answers with a bad status. */
export function sendToMeetingService(
  { path, method = 'POST', body = {}, language: wanted, headers }: MeetingRequestOptions,
  userToken: string,
): Promise<unknown> {
  const language = meetingServiceLanguage(wanted);
  const common = {
    url: path.startsWith('/api/') ? path : meetingServiceOrigin + path,
    method,
    userToken,
    headers: { version: SERVICE_API_VERSION, 'Accept-Language': language, ...headers },
    // Whether a call may be repeated isn't told by its method here: nearly all of them are POST.
    retryOnSessionError: false,
  };
  return method === 'GET'
    ? requestGet(common)
    : requestOther({ ...common, params: body, language, includeErrorBody: true });
}
