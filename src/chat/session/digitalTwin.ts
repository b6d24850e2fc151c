/*
 * Builds the agent descriptor of an advisor's digital twin and puts it into the app's store as the
 * partner of the conversation. The descriptor and the client made here carry the same business
 * code, so they belong together.
 */
import { FLOW_TYPE_MAP } from '~/app/base/conversation/chatConstants';
import type { AgentDescriptor, PersonalAssistant } from '~/chat/engine/protocol/AgentDescriptor';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { pelmoQAconfig } from '~/chat/engine/protocol/builtInAgent';
import type { A2AClient } from '~/chat/engine/client/A2AClient';
import { createAgentClient } from '~/chat/engine/client/createAgentClient';
import { appStore } from '~/chat/engine/store/store';
import { digitalTwinAgentId, digitalTwinBusinessCode } from '~/chat/partners/personalAssistantApi';

/** The agent that answers in an advisor's name. */
export function buildDigitalTwinAgentDescriptor(personalAssistant: PersonalAssistant): AgentDescriptor {
  const { displayName, avatarUrl } = personalAssistant;
  // The spread comes first so that the fields below win over the built-in agent's. Its config is
  // copied as well, which leaves the shared object unchanged.
  return {
    ...pelmoQAconfig,
    agentId: digitalTwinAgentId,
    businessCode: digitalTwinBusinessCode,
    name: displayName,
    personalAssistant,
    expertMeta: { name: displayName, canonicalName: 'digital-twin', ...(avatarUrl && { icon: avatarUrl }) },
    config: { ...pelmoQAconfig.config, name: { zh: displayName, en: displayName } },
  };
}

/**
 * The new client isn't put into the store here; hand it to applyDigitalTwin for that.
 */
export const createDigitalTwinClient = (): A2AClient =>
  createAgentClient({ businessCode: digitalTwinBusinessCode });

/** Makes an advisor's digital twin the partner of the present conversation. */
export function applyDigitalTwin(assistant: PersonalAssistant, client?: A2AClient): void {
  const { dispatch } = appStore;
  dispatch(a2aActions.setQaContextInfo(buildDigitalTwinAgentDescriptor(assistant)));
  // The same string as canonicalName in the descriptor.
  dispatch(a2aActions.setActiveSubAgent('digital-twin'));
  dispatch(a2aActions.setOrvexConfigs({ chatMode: FLOW_TYPE_MAP.AGENT }));
  if (client) dispatch(a2aActions.setA2AClient(client));
}
