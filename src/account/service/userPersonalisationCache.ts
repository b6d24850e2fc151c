import { conversationModeFromProfile } from '~/app/base/conversation/conversationMode';
import { isRecord } from '~/app/base/records/read';
import { setDefaultConversationMode } from '~/app/host/defaultConversationMode';
import type { AccountScope } from '~/app/net/accountScope';
import { forAccountOnDevice } from '~/app/net/forAccountOnDevice';
import { runAccountScopedRequest } from '~/app/net/runAccountScopedRequest';
import { failWhenLate } from '~/ui/load/failWhenLate';
import { getPersonalisation, type Personalisation, savePersonalisation } from './personalisationApi';

interface KeptPersonalisation extends Personalisation {
  fetchedAt: number;
}

/** Sent to the window with the new record as its detail. */
export const personalisationUpdatedEvent = 'orvex-user-personalisation-updated';

const MINUTE_MS = 60_000;
const DAY_MS = 24 * 60 * MINUTE_MS;

const isYounger = ({ fetchedAt }: KeptPersonalisation, ms: number) => Math.abs(Date.now() - fetchedAt) < ms;

const stamp = (record: Personalisation): KeptPersonalisation => ({ ...record, fetchedAt: Date.now() });

/** New conversations begin in the mode that the record names. Throws when the phone doesn't take it. */
function applyMode(record: Personalisation): void {
  const mode = conversationModeFromProfile(record);
  if (mode) setDefaultConversationMode(mode);
}

const kept = forAccountOnDevice<KeptPersonalisation>(
  async (signal) => stamp(await getPersonalisation(signal)),
  {
    place: 'orvex_user_personalisation',
    read: (stored) =>
      isRecord(stored) ? { ...stored, fetchedAt: Number(stored.fetchedAt) || 0 } : undefined,
    isFresh: (record) => isYounger(record, MINUTE_MS),
    onChange: (record) => {
      applyMode(record);
      window.dispatchEvent(new CustomEvent(personalisationUpdatedEvent, { detail: record }));
    },
  },
);

/** The record of the present account, as long as it was read today. */
export function readCachedPersonalisation(): Personalisation | null {
  const record = kept.peek();
  return record && isYounger(record, DAY_MS) ? record : null;
}

/** Asks the service unless it did so within the last minute, or `force` is set. When that fails, what is known serves. */
export async function fetchPersonalisation({
  force = false,
  allowCachedFallback = true,
} = {}): Promise<Personalisation> {
  const known = readCachedPersonalisation();
  try {
    // The phone has one mode for all its users: it may be that of somebody who was here meanwhile.
    if (known) applyMode(known);
    return await (force ? kept.reload() : kept.get());
  } catch (error) {
    if (!known || !allowCachedFallback || (error as Error).name === 'AbortError') throw error;
    return known;
  }
}

export const clearPersonalisationCache = (): void => kept.forget();

/** Changes the members of the patch only, for the user who has asked for it. */
export async function savePersonalisationInScope(
  patch: Personalisation,
  { scope }: { scope: AccountScope },
): Promise<Personalisation> {
  const saved = await failWhenLate(
    runAccountScopedRequest(() => savePersonalisation(patch), { scope, write: true }),
    // The user may have chosen otherwise meanwhile.
    kept.reload,
  );
  const known = kept.peek();
  // Of several choices the service may name only the one that has changed.
  const modelTiers = { ...known?.modelTiers, ...patch.modelTiers, ...saved.modelTiers };
  const record = stamp({ ...known, ...patch, ...saved, modelTiers });
  // Before the record counts: else it would say otherwise than the phone.
  if (scope.identity !== 'anonymous') applyMode(record);
  kept.set(record);
  return record;
}
