import type { PersonalAssistant } from '~/chat/engine/protocol/AgentDescriptor';
import type { A2AClient } from '~/chat/engine/client/A2AClient';
import { createAgentClient } from '~/chat/engine/client/createAgentClient';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import type { QAItem } from '~/chat/engine/conversation/QAItem';
import { hasActiveQuestion } from '~/chat/engine/conversation/sendLock';
import { listContextTasks } from '~/chat/engine/services/chatDataApi';
import { appStore } from '~/chat/engine/store/store';
import { digitalTwinBusinessCode } from '~/chat/partners/personalAssistantApi';
import { applyDigitalTwin, createDigitalTwinClient } from '~/chat/session/digitalTwin';
import { resetConversation } from '~/chat/session/resetConversation';
import { getSessionModeOfQuestion, sessionModeToChatMode } from '~/chat/session/sessionModes';
import { createSkillScopeGuard } from '~/chat/session/skillScope';
import { getSkillDetail } from '~/chat/skills/skillsApi';
import { conversationAgent } from './conversationAgent';
import { readStoredTasks } from './readStoredTasks';
import { isVirtualAgent, virtualAgentOf } from './virtualAgents';

export interface LoadOptions {
  personalAssistant?: PersonalAssistant | null;
  /** Names the client whose conversation an advisor reads. */
  clientUserId?: number | string;
  workAgent?: boolean;
  /** The caller shows the questions itself. */
  deferQAList?: boolean;
  /** Found out beside the load: the conversation opens in another way, and nothing is shown here. */
  isSuperseded?: Promise<boolean>;
}

export type LoadResult =
  | { success: true; contextId: string; stale?: false; result: QAItem[] }
  /** Another conversation was asked for meanwhile; the store belongs to it. */
  | { success: false; contextId: string; stale: true; reason: 'stale-request' }
  | { success: false; contextId: string; stale?: false; reason: string; error?: unknown };

/** Read in one page: longer conversations lose their end. */
export const MOST_TASKS = 999;

/** The load that was begun last: only it may write. */
let latest: symbol | undefined;

/** The composer goes on with the skill of the last question, as soon as its names have arrived. */
export function restoreSkill(skillId: string | undefined, isCurrent: () => boolean): void {
  if (!skillId) return;
  const isWanted = createSkillScopeGuard(isCurrent);
  getSkillDetail(skillId)
    .then(({ data }) => {
      if (!isWanted()) return;
      const { nameCn, nameEn, descriptionCn, descriptionEn } = data;
      const skill = { skillId: data.skillId, nameCn, nameEn, descriptionCn, descriptionEn };
      appStore.dispatch(a2aActions.setSelectedSkills([skill]));
    })
    // A skill that is gone can't be chosen; the conversation goes on without it.
    .catch(() => undefined);
}

/** Puts the composer into the mode in which the conversation was left. */
export function restoreMode(last: QAItem | undefined): void {
  const mode = last ? getSessionModeOfQuestion(last) : null;
  appStore.dispatch(a2aActions.setSessionMode(mode));
  appStore.dispatch(a2aActions.setOrvexConfigs({ chatMode: sessionModeToChatMode(mode) }));
}

async function restore(contextId: string, options: LoadOptions, isCurrent: () => boolean): Promise<QAItem[]> {
  const { personalAssistant, clientUserId, workAgent, deferQAList } = options;
  const { dispatch, getState } = appStore;
  const client = personalAssistant ? createDigitalTwinClient() : getState().a2a.a2aClient;
  const { code, data } = await listContextTasks({
    contextId,
    pageSize: MOST_TASKS,
    pageNo: 1,
    clientUserId,
    ...(personalAssistant && { businessCode: digitalTwinBusinessCode }),
  });
  if (!isCurrent() || !client) return [];
  if (Number(code) !== 200 || !data) throw new Error(`task-list-code-${code}`);

  const items = await readStoredTasks(data, { client, contextId, workAgent, isWanted: isCurrent });
  await options.isSuperseded;
  const last = items[items.length - 1];
  const usual = personalAssistant || !last ? undefined : await conversationAgent(last);
  const agent = virtualAgentOf(contextId) ?? usual;
  if (!isCurrent()) return [];

  restoreSkill(last?.selectedSkillIds?.[0], isCurrent);
  dispatch(a2aActions.setActiveSubAgent(last?.activeSubAgent));
  if (agent) dispatch(a2aActions.setQaContextInfo(agent));
  restoreMode(last);
  if (!deferQAList) dispatch(a2aActions.updateStorage(items));
  if (personalAssistant) {
    applyDigitalTwin(personalAssistant);
    const conversation = personalAssistant.conversations?.find((one) => one.contextId === contextId);
    const businessCode = digitalTwinBusinessCode;
    dispatch(a2aActions.setContextInfo({ ...conversation, contextId, personalAssistant, businessCode }));
  }
  // A question that still runs is taken up again by its row.
  dispatch(a2aActions.setChatLoading(!deferQAList && hasActiveQuestion({ qaList: items, contextId })));
  return items;
}

/** Agents with an address of their own are asked there, and nobody else is. */
function clientFor(contextId: string): A2AClient | null {
  const url = virtualAgentOf(contextId)?.config?.url;
  if (url) return createAgentClient({ url });
  const { a2aClient, qaContextInfo } = appStore.getState().a2a;
  return isVirtualAgent(qaContextInfo) ? null : a2aClient;
}

/** Brings a stored conversation back into the store: its questions, its partner and the composer's mode. */
export async function loadConversation(contextId: string, options: LoadOptions = {}): Promise<LoadResult> {
  const token = Symbol(contextId);
  latest = token;
  resetConversation({
    contextId,
    client: clientFor(contextId),
    keepsAgent: !!options.personalAssistant,
  });
  // A page that had none has one from here on.
  const client = appStore.getState().a2a.a2aClient;
  appStore.dispatch(a2aActions.setChatLoading(true));
  let isSuperseded = false;
  const isDecided = options.isSuperseded?.then((value) => void (isSuperseded = value));
  const isCurrent = () => {
    const { a2a } = appStore.getState();
    return !isSuperseded && latest === token && a2a.contextId === contextId && a2a.a2aClient === client;
  };
  try {
    const result = await restore(contextId, options, isCurrent);
    if (isCurrent()) return { success: true, contextId, result };
  } catch (error) {
    await isDecided;
    if (isCurrent()) {
      console.error('Conversation could not be loaded', error);
      // The next question isn't filed under a conversation that nobody sees. A work agent has only the one.
      resetConversation({ contextId: options.workAgent ? contextId : undefined, client, keepsAgent: true });
      return { success: false, contextId, reason: String((error as Error)?.message ?? error), error };
    }
  }
  return { success: false, contextId, stale: true, reason: 'stale-request' };
}
