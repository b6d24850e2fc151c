import { isRecord } from '~/app/base/records/read';
import {
  type AccountScope,
  canUseAccountScope,
  getAccountScope,
  isAccountScopeReadable,
} from '~/app/net/accountScope';
import { requestGet, requestOther } from '~/app/net/requestLayer';
import { sendOnce } from '~/app/net/sendOnce';
import { withTimeLimit } from '~/app/net/withTimeLimit';
import { checkSkillResponse } from '~/chat/skills/skillRecords';

const FAILED = { failed: 'Scheduled task request failed' };

/** Another account gets neither the request nor its reply. */
async function forThisAccount<T>(isUsable: (scope: AccountScope) => boolean, send: () => Promise<T>) {
  const scope = getAccountScope();
  const check = () => {
    if (isUsable(scope)) return;
    const error = new Error('Retired scheduled task scope');
    error.name = 'AbortError';
    throw error;
  };
  check();
  const reply = await send();
  check();
  return reply;
}

/** Envelopes lie up to two deep. A refusal carries the reply, as a failed request does. */
export function checkTaskReply(reply: unknown, confirm = false): Record<string, unknown> {
  const unconfirmed = 'Scheduled task write not confirmed';
  try {
    const envelope = checkSkillResponse(reply, { ...FAILED, confirm, unconfirmed });
    const { data } = envelope;
    if (isRecord(data) && ['code', 'success', 'error'].some((name) => name in data))
      checkSkillResponse(data, FAILED);
    return envelope;
  } catch (error) {
    throw Object.assign(Object(error), { responseData: reply });
  }
}

/** Task screens stay open while a chat question takes all other requests along, so these stand apart. */
const ownRequest = { useGlobalController: false, includeErrorBody: true } as const;

export const readTasks = (url: string, params?: object): Promise<unknown> =>
  forThisAccount(isAccountScopeReadable, () => requestGet<unknown>({ url, params, ...ownRequest }));

export function writeTasks(url: string, params: object, allowEmptyBody = false): Promise<unknown> {
  const options = { method: 'POST', retryOnSessionError: false, allowEmptyBody, ...ownRequest };
  return forThisAccount(canUseAccountScope, () =>
    withTimeLimit((signal) =>
      sendOnce(() => requestOther<unknown>({ url, params, signal, ...options }), `tasks:POST:${url}`),
    ),
  );
}
