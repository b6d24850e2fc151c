import { ERROR_CODE_MAP, ERROR_MESSAGE_MAP, RETRYABLE_ERROR_MAP } from '~/app/base/conversation/answerErrors';
import { SHOW_TYPE_MAP } from '~/app/base/conversation/chatConstants';
import { createViewStore, type ViewStore } from '~/app/base/createViewStore';
import { type Fields, recordOf, textOf } from '~/app/base/records/read';
import { sendLocalLog } from '~/app/host/members/nativeLog';

interface ServiceReply {
  /** "0" when it was served. */
  status?: string;
}

export interface ChatRequestError {
  showType: typeof SHOW_TYPE_MAP.ERROR;
  /** For the user. */
  error: string;
  isRetry: boolean;
  /** What the service answered, if it did. */
  response?: Fields;
}

type Outcome<Reply> = { data: Reply; error?: undefined } | { data?: undefined; error: ChatRequestError };

function errorOf(code: string, response?: Fields): { error: ChatRequestError } {
  const error = ERROR_MESSAGE_MAP[code] ?? ERROR_MESSAGE_MAP.DEFAULT;
  return {
    error: { showType: SHOW_TYPE_MAP.ERROR, error, isRetry: !!RETRYABLE_ERROR_MAP[code], response },
  };
}

/** Some clients throw what the service has refused, with its answer. */
function readRejection(rejection: unknown): { error: ChatRequestError } {
  const { name, code, reply, response } = recordOf(rejection);
  const answer = recordOf(reply ?? response);
  if (Object.keys(answer).length) return errorOf(textOf(code ?? answer.status), answer);
  if (name === ERROR_CODE_MAP.DOM_ABORT_ERROR) return errorOf(name);
  // So the gateway says that the session has expired.
  if (rejection === 403) return errorOf(ERROR_CODE_MAP.ERROR_INVALID_USER);
  sendLocalLog();
  return errorOf('HTTP_NETWORK_ERROR');
}

/** Gives the reply of a service, or its failure in the chat's words. After a broken line the phone sends its log. */
export const settleRequest = <Reply extends ServiceReply>(call: Promise<Reply>): Promise<Outcome<Reply>> =>
  call.then(
    (reply) => (reply.status === '0' ? { data: reply } : errorOf(textOf(reply.status), recordOf(reply))),
    readRejection,
  );

export interface TrackedRequestState<Reply> {
  loading: boolean;
  data?: Reply;
  error?: ChatRequestError;
}

/** Runs one call of a service after the other, and shows how the last one stands. */
export function trackedRequest<Args extends unknown[], Reply extends ServiceReply>(
  service: (...args: Args) => Promise<Reply>,
): [start: (...args: Args) => Promise<void>, state: ViewStore<TrackedRequestState<Reply>>] {
  const state = createViewStore<TrackedRequestState<Reply>>({ loading: false });
  let last: object;
  const start = async (...args: Args) => {
    const current = {};
    last = current;
    state.update({ loading: true, data: undefined, error: undefined });
    const outcome = await settleRequest(service(...args));
    if (last === current) state.update({ loading: false, ...outcome });
  };
  return [start, state];
}
