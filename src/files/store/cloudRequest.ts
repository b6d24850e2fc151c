import { recordOf, textOf } from '~/app/base/records/read';
import { callService, ServiceError } from '~/app/net/callService';
import { requestOther } from '~/app/net/requestLayer';
import { isSessionError } from '~/app/net/sessionRecovery';
import { OFFLINE_TEXT } from './cloudErrorText';
import type { CloudRequester } from './createCloudFilesApi';

export function parseReply(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return text;
  }
}

/** What a failed request to the file service tells the user. */
class CloudError extends Error {
  constructor(
    message: string,
    /** Of the reply, or the service's own code. */
    readonly status?: number,
  ) {
    super(message);
    this.name = 'CloudError';
  }
}

/** Services put their words in one of three places. */
export function cloudRefusal(reply: unknown, status: number): CloudError {
  const { message, detail, error } = recordOf(reply);
  const texts = [message, recordOf(detail).message, recordOf(error).message].map(textOf);
  return new CloudError(texts.find(Boolean) ?? `请求失败 (${status})`, status);
}

function cloudError(failure: unknown): unknown {
  if (!(failure instanceof ServiceError)) return failure;
  const { status, code, cause, reply } = failure;
  // Whoever aborts a request expects the platform's own failure.
  if (code === 'aborted') return cause;
  if (isSessionError(failure)) return new CloudError('登录信息已过期，请重试', status);
  return code === 'offline' ? new CloudError(OFFLINE_TEXT) : cloudRefusal(reply, status ?? Number(code));
}

/** The library's road to the file service. */
export const cloudRequest: CloudRequester = async (
  method,
  path,
  { query = {}, body, direct, repeats } = {},
) => {
  const known = Object.entries(query).filter(([, value]) => value !== undefined);
  const search = new URLSearchParams(known.map(([name, value]) => [name, String(value)])).toString();
  const address = (direct ? '' : '/aggregation/api') + path;
  try {
    return await callService({
      method,
      url: search ? `${address}?${search}` : address,
      params: body,
      repeats,
      send: (parts) =>
        requestOther({
          ...parts,
          urlKind: 'opaque',
          cache: 'no-store',
          // An empty reply is a good one here.
          parseResponse: async (response) => parseReply((await response.text()) || '{}') ?? {},
        }),
      read: (_data, reply) => reply,
    });
  } catch (failure) {
    throw cloudError(failure);
  }
};
