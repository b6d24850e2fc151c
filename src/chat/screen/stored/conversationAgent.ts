import { expertDisplayName } from '~/app/base/conversation/expertNames';
import type { AgentDescriptor } from '~/chat/engine/protocol/AgentDescriptor';
import { pelmoQAconfig } from '~/chat/engine/protocol/builtInAgent';
import type { QAItem } from '~/chat/engine/conversation/QAItem';
import { getAppLanguage } from '~/i18n/appLanguage';
import { type ExpertConfig, toExpert, toExpertAgentConfig } from '~/work/experts/expertRecords';
import { loadExpertConfigs } from '~/work/experts/loadExpertConfigs';
import { getSkillScopeKey } from '~/chat/session/skillScope';

const VALID_FOR_MS = 300_000;

let known: { key: string; askedAt: number; list: ExpertConfig[] } | undefined;

async function listExperts(): Promise<ExpertConfig[]> {
  const key = getSkillScopeKey();
  const askedAt = Date.now();
  if (known?.key === key && askedAt - known.askedAt < VALID_FOR_MS) return known.list;
  const list = await loadExpertConfigs();
  if (getSkillScopeKey() !== key) throw new Error('Retired expert cache');
  known = { key, askedAt, list };
  return list;
}

/** Whom a stored conversation talked to, told by its last question. */
export async function conversationAgent({
  activeSubAgent,
  selectedExpertMeta,
}: Partial<QAItem>): Promise<AgentDescriptor> {
  if (!activeSubAgent) return pelmoQAconfig;
  const language = getAppLanguage();
  const experts = await listExperts().catch(() => []);
  const expert = experts.find(({ name }) => name?.trim() === activeSubAgent);
  if (expert) return toExpertAgentConfig(toExpert(expert, language), language);
  const name = expertDisplayName({ expertMeta: selectedExpertMeta, activeSubAgent });
  return { ...pelmoQAconfig, name, ...(selectedExpertMeta && { expertMeta: selectedExpertMeta }) };
}
