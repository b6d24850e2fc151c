import type { ApiEnvelope } from '~/app/base/records/apiEnvelope';
import { conversationModeFromProfile } from '~/app/base/conversation/conversationMode';
import { isSuccess } from '~/app/base/records/isSuccess';
import type { ModelTiers } from '~/app/base/conversation/modelTiers';
import { setDefaultConversationMode } from '~/app/host/defaultConversationMode';
import type { AccountScope } from '~/app/net/accountScope';
import { forAccount } from '~/app/net/forAccount';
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
/** New conversations begin in the mode that the record names. */
function take(reply: ApiEnvelope<Personalisation>): Personalisation {
  const record = reply.data;
  if (!isSuccess(reply) || !record) throw new Error(reply?.message || 'Personalisation request failed');
  const mode = conversationModeFromProfile(record);
  if (mode) setDefaultConversationMode(mode);
  return record;
}

const records = forAccount(async () => take(await requestGet({ url: ADDRESS, useGlobalController: false })), {
  minutes: 24 * 60,
});

function announce(record: Personalisation): Personalisation {
  window.dispatchEvent(new CustomEvent(personalisationUpdatedEvent, { detail: record }));
  return record;
}

/** The record of the present account, as long as it was read today. */
export const readCachedPersonalisation = (): Personalisation | null => records.peek() ?? null;

/** Always asks the service. */
export const fetchPersonalisation = async (): Promise<Personalisation> => announce(await records.reload());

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
  const record = take(await runAccountScopedRequest(save, { scope, write: true }));
  records.set(record);
  return announce(record);
}
