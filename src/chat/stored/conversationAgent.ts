import { expertDisplayName } from '~/app/base/conversation/expertNames';
import type { AgentDescriptor } from '~/chat/engine/protocol/AgentDescriptor';
import { pelmoQAconfig } from '~/chat/engine/protocol/builtInAgent';
import type { QAItem } from '~/chat/engine/conversation/QAItem';
import { forAccount } from '~/app/net/forAccount';
import { getAppLanguage } from '~/i18n/appLanguage';
import { toExpert, toExpertAgentConfig } from '~/chat/experts/expertRecords';
import { loadExpertConfigs } from '~/chat/experts/loadExpertConfigs';

const experts = forAccount(loadExpertConfigs, { minutes: 5 });

/** Whom a stored conversation talked to, told by its last question. */
export async function conversationAgent({
  activeSubAgent,
  selectedExpertMeta,
}: Partial<QAItem>): Promise<AgentDescriptor> {
  if (!activeSubAgent) return pelmoQAconfig;
  const language = getAppLanguage();
  const known = await experts.get().catch(() => []);
  const expert = known.find(({ name }) => name?.trim() === activeSubAgent);
  if (expert) return toExpertAgentConfig(toExpert(expert, language), language);
  const name = expertDisplayName({ expertMeta: selectedExpertMeta, activeSubAgent });
  return { ...pelmoQAconfig, name, ...(selectedExpertMeta && { expertMeta: selectedExpertMeta }) };
}
