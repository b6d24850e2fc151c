import type { ApiEnvelope } from '~/app/base/records/apiEnvelope';
import { conversationModeFromProfile } from '~/app/base/conversation/conversationMode';
import { isSuccess } from '~/app/base/records/isSuccess';
import type { ModelTiers } from '~/app/base/conversation/modelTiers';
import { setDefaultConversationMode } from '~/app/host/defaultConversationMode';
import { type AccountScope, getAccountScope } from '~/app/net/accountScope';
import { requestGet, requestOther } from '~/app/net/requestLayer';
import { runAccountScopedRequest } from '~/app/net/runAccountScopedRequest';

/** What the user has chosen for all their devices. */
export interface Personalisation {
  userId?: string;
  conversationMode?: string;
  modelTiers?: ModelTiers;
}

/** Sent to the window with the new record as its detail. */
export const personalisationUpdatedEvent = 'orvex-user-personalisation-updated';

const ADDRESS = '/aggregation/user/api/v1/user/personalisation';
const LIFETIME_MS = 24 * 60 * 60 * 1000;

let cached: { identity: string; time: number; record: Personalisation } | undefined;

/** The record of the present account, as long as it was read today. */
export function readCachedPersonalisation(): Personalisation | null {
  const isUsable = cached?.identity === getAccountScope().identity && Date.now() - cached.time < LIFETIME_MS;
  return (isUsable && cached?.record) || null;
}

/** New conversations begin in the mode that the record names. */
function keep(reply: ApiEnvelope<Personalisation>): Personalisation {
  const record = reply.data;
  if (!isSuccess(reply) || !record) throw new Error(reply?.message || 'Personalisation request failed');
  const mode = conversationModeFromProfile(record);
  if (mode) setDefaultConversationMode(mode);
  cached = { identity: getAccountScope().identity, time: Date.now(), record };
  window.dispatchEvent(new CustomEvent(personalisationUpdatedEvent, { detail: record }));
  return record;
}

/** Always asks the service. */
export async function fetchPersonalisation(): Promise<Personalisation> {
  return keep(await runAccountScopedRequest(() => requestGet({ url: ADDRESS, useGlobalController: false })));
}

/** Changes the members of the patch only. */
export async function updatePersonalisation(
  patch: Personalisation,
  { scope }: { scope: AccountScope },
): Promise<Personalisation> {
  const save = () =>
    requestOther<ApiEnvelope<Personalisation>>({
      url: ADDRESS,
      method: 'POST',
      params: patch,
      retryOnSessionError: false,
      useGlobalController: false,
    });
  return keep(await runAccountScopedRequest(save, { scope, write: true }));
}
