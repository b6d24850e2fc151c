import { FLOW_TYPE_MAP } from './chatConstants';
import { getDebugMode } from '../debugMode';

/** Model tier codes by chat mode name. */
export type ModelTiers = Partial<Record<string, string>>;

/** The name under which the tiers know a chat mode. */
export const chatModeName = (mode: unknown): 'quick_chat' | 'agent_mode' =>
  mode === FLOW_TYPE_MAP.DEFAULT ? 'quick_chat' : 'agent_mode';

/** Keeps the members that name a tier. */
export function normalizeModelTiers(value: unknown): ModelTiers {
  if (typeof value !== 'object' || value === null || Array.isArray(value)) return {};
  const tiers: ModelTiers = {};
  for (const [mode, tier] of Object.entries(value)) {
    if (typeof tier === 'string' && tier.trim()) tiers[mode] = tier.trim();
  }
  return tiers;
}

/** A question names its model tiers only while the debug mode is on. */
export function debugModelTiers(value: unknown): ModelTiers | undefined {
  if (!getDebugMode().value) return undefined;
  const tiers = normalizeModelTiers(value);
  return Object.keys(tiers).length ? tiers : undefined;
}
