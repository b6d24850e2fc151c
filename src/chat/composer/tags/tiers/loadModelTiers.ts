/*
 * Fetches the tiers to choose from, throws when the service reports a failure, and returns them in
 * the service's order, without repeats.
 */
import type { ApiEnvelope } from '~/app/base/records/apiEnvelope';
import { isSuccess } from '~/app/base/records/isSuccess';
import { requestGet } from '~/app/net/requestLayer';

/** How hard the agent is to think. */
export interface ModelTier {
  tierCode: string;
  displayNameCn?: string;
  displayNameEn?: string;
  /** Plain, or by language. */
  description?: unknown;
}

export async function loadModelTiers(): Promise<ModelTier[]> {
  const reply = await requestGet<ApiEnvelope<ModelTier[]>>({
    url: '/api/v0/sk/agent/model-tiers',
    useGlobalController: false,
  });
  if (!isSuccess(reply)) throw new Error(reply?.message || 'Model tier request failed');
  const tiers = new Map<string, ModelTier>();
  for (const tier of reply.data ?? []) {
    // The first of two equal codes wins and empty codes drop out: a, '', b, a becomes a, b.
    if (tier.tierCode && !tiers.has(tier.tierCode)) tiers.set(tier.tierCode, tier);
  }
  return [...tiers.values()];
}
