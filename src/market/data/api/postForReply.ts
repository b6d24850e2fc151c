import { recordOf } from '~/app/base/records/read';
import { callService, ServiceError } from '~/app/net/callService';
import { isSessionError } from '~/app/net/sessionRecovery';
import { withTimeLimit } from '~/app/net/withTimeLimit';

/**
 * For writes whose screens look into the reply for words of their own: the reply as it came, a refusal with `success`
 * false, and nothing when the service couldn't be asked. What the gate says of an expired session is for nobody's eyes:
 * the session has been renewed, and the next tap works.
 */
export const postForReply = (url: string, params: object): Promise<unknown> =>
  withTimeLimit((signal) =>
    callService({ url, method: 'POST', params, signal, read: (_data, reply) => reply }),
  ).catch((error: unknown) => {
    const isRefusal = error instanceof ServiceError && error.reply && !error.status && !isSessionError(error);
    return isRefusal ? { ...recordOf(error.reply), success: false } : undefined;
  });
