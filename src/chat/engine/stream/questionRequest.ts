import {
  DEFAULT_BUSINESS_CODE,
  DEEP_RESEARCH_SKILL_NAME,
  FLOW_TYPE_MAP,
} from '~/app/base/conversation/chatConstants';
import { stripBracketTag } from '~/app/base/conversation/expertNames';
import { debugModelTiers } from '~/app/base/conversation/modelTiers';
import { buildPushNotificationConfig } from '~/app/base/links/pushNotification';
import type { A2AState } from '../store/A2AState';
import type { AgentDescriptor } from '../protocol/AgentDescriptor';
import type { TaskMapping } from '../services/chatDataApi';
import type { QAItem } from '../conversation/QAItem';
import { questionTitle } from '../conversation/questionTitle';
import { questionWords } from '../conversation/questionWords';
import { referenceTaskIdsOf } from '../store/qaList';
import { buildAttachmentFields } from '../conversation/questionAttachments';
import type { MessageStreamParams } from '../protocol/StreamEvent';

/** Two skills have a name in the composer and another at the agent. */
const AGENT_SKILL_IDS: Partial<Record<string, string>> = {
  [DEEP_RESEARCH_SKILL_NAME]: 'zolt_deep_research',
  深度思考: 'zolt_deep_reasoning',
};
const SKILLS_BY_MODE: Partial<Record<string, string[]>> = {
  [FLOW_TYPE_MAP.THINK]: ['zolt_deep_reasoning'],
  [FLOW_TYPE_MAP.REASON]: ['zolt_deep_research'],
};

/** Conversations with a digital twin are filed under a business of their own. */
const DIGITAL_TWIN_BUSINESS_CODE = 4438;

interface RequestChatMode {
  chatMode?: string;
  qaContextInfo?: AgentDescriptor | null;
  selectedSkillIds?: string[];
}

/** The chat mode that the agent is told, which isn't always the one on the screen. */
export function resolveRequestChatMode({
  chatMode = '',
  qaContextInfo,
  selectedSkillIds = [],
}: RequestChatMode): string {
  if (chatMode === FLOW_TYPE_MAP.REASON && selectedSkillIds.length > 0) return FLOW_TYPE_MAP.AGENT;
  const ownsAgent =
    String(qaContextInfo?.businessCode ?? '') !== DEFAULT_BUSINESS_CODE &&
    !!qaContextInfo?.agentId &&
    !!qaContextInfo.config?.url;
  const plainAgentMode = chatMode === FLOW_TYPE_MAP.AGENT && selectedSkillIds.length === 0;
  return plainAgentMode && ownsAgent ? FLOW_TYPE_MAP.DEFAULT : chatMode;
}

/** What the last tool call of an answer asks the user for, and so what the next question is. */
const TYPE_BY_TOOL: Partial<Record<string, 'resume' | 'approve_plan'>> = {
  clarify_tool: 'resume',
  skill_clarify_tool: 'resume',
  topic_expound_tool: 'approve_plan',
};

type AskedIn = Pick<QAItem, 'chatMode' | 'selectedSkillIds'>;

/** It is chosen as a mode of its own, or as the agent mode with its skill. */
const isDeepResearch = ({ chatMode, selectedSkillIds }: AskedIn) =>
  chatMode === FLOW_TYPE_MAP.REASON || !!selectedSkillIds?.includes(DEEP_RESEARCH_SKILL_NAME);

const isSameMode = (one: AskedIn, other: AskedIn) =>
  one.chatMode === other.chatMode || (isDeepResearch(one) && isDeepResearch(other));

export function getMessageType(
  previous: (AskedIn & Pick<QAItem, 'uiState'>) | null | undefined,
  question: AskedIn,
): 'resume' | 'approve_plan' | undefined {
  if (!previous || (previous.chatMode && !isSameMode(previous, question))) return undefined;
  const last = previous.uiState?.children?.slice(-1)[0];
  if (last?.componentName !== 'A2A.ToolCall') return undefined;
  return TYPE_BY_TOOL[String(last.properties?.name)];
}

function activatedSkills(item: QAItem, requestChatMode: string): string[] {
  if (item.chatMode === FLOW_TYPE_MAP.DEFAULT) return [];
  if (!item.selectedSkillIds?.length) return SKILLS_BY_MODE[requestChatMode] ?? [];
  return item.selectedSkillIds.map((id) => AGENT_SKILL_IDS[id] ?? id).filter(Boolean);
}

/** Deep research takes long: the phone is told when it has ended. */
function researchConfiguration(item: QAItem, state: A2AState): MessageStreamParams['configuration'] {
  const { alertUrl, contextInfo, qaContextInfo, contextId } = state;
  const title = stripBracketTag(contextInfo.title || questionTitle(item.question));
  const notice = `会话：”${title}”任务完成`;
  return {
    acceptedOutputModes: ['text'],
    ...buildPushNotificationConfig(alertUrl, notice, qaContextInfo.agentId, contextId, item.taskId),
  };
}

function anchorValues({ anchorParams }: AgentDescriptor) {
  if (!anchorParams?.length) return {};
  const named = anchorParams.filter(({ key }) => key);
  return { orvexAnchor: Object.fromEntries(named.map(({ key, value }) => [key, value])) };
}

function twinOwner({ personalAssistant }: AgentDescriptor) {
  const owner = Number(personalAssistant?.userId || Number.NaN);
  return Number.isFinite(owner) ? { agentCtx: { owner } } : {};
}

const questionsBefore = (item: QAItem, { qaList }: A2AState) =>
  qaList.slice(
    0,
    Math.max(
      0,
      qaList.findIndex(({ index }) => index === item.index),
    ),
  );

/** Members whose condition fails are left out: the agent tells absent from empty. */
function questionMetadata(item: QAItem, state: A2AState, chatMode: string) {
  const { qaContextInfo } = state;
  const modelTiers = debugModelTiers(item.modelTiers);
  const type = getMessageType(questionsBefore(item, state).pop(), item);
  const activeSubAgent = item.activeSubAgent?.trim() || state.activeSubAgent?.trim();
  // The chat mode doesn't tell it from other work of the agent.
  const sessionMode = chatMode === FLOW_TYPE_MAP.CREATE_SKILL && state.qaList[0]?.sessionMode;
  return {
    channel: 'app',
    chatMode,
    ...(sessionMode && { sessionMode }),
    ...(item.chatMode !== chatMode && { originalChatMode: item.chatMode }),
    switchMode: item.switchMode,
    ...(modelTiers && { modelTiers }),
    selectedSkillIds: item.selectedSkillIds ?? [],
    ...buildAttachmentFields(item.files, item.file, item.fileIds),
    index: item.index,
    questionIndex: item.questionIndex,
    itemContextId: item.itemContextId,
    questionType: item.questionType,
    ...(item.replyId && { replyId: item.replyId }),
    timezone: Intl.DateTimeFormat().resolvedOptions().timeZone,
    ...(type && { type }),
    ...anchorValues(qaContextInfo),
    ...twinOwner(qaContextInfo),
    ...(chatMode === FLOW_TYPE_MAP.AGENT && activeSubAgent && { activeSubAgent }),
  };
}

const requestChatModeOf = (item: QAItem, { qaContextInfo }: A2AState) =>
  resolveRequestChatMode({
    chatMode: item.chatMode,
    qaContextInfo,
    selectedSkillIds: item.selectedSkillIds,
  });

/** The params of "message/stream". */
export function messageStreamParams(item: QAItem, state: A2AState): MessageStreamParams {
  const chatMode = requestChatModeOf(item, state);
  return {
    message: {
      // The same at every try: a service may tell a repeated question by it.
      messageId: item.index,
      role: 'user',
      kind: 'message',
      parts: [
        { kind: 'text', text: item.question },
        {
          data: questionMetadata(item, state, chatMode),
          kind: 'data',
          metadata: { key: 'Zolt.ZoltSearch.ChatService.A2A', version: '1.0.0' },
        },
      ],
      contextId: state.contextId,
      taskId: item.taskId,
      // Taken from the questions before this one: by now the store's own list may hold this one, too.
      referenceTaskIds: referenceTaskIdsOf(questionsBefore(item, state)),
    },
    ...(isDeepResearch(item) && { configuration: researchConfiguration(item, state) }),
    metadata: { agentCard: {}, activatedSkills: activatedSkills(item, chatMode) },
  };
}

/** Files the task under its conversation, before the question is sent. */
export function taskMapping(
  item: QAItem,
  state: A2AState,
): { businessCode?: number; mappings: TaskMapping[] } {
  const { contextId, qaContextInfo } = state;
  return {
    ...(qaContextInfo.personalAssistant && { businessCode: DIGITAL_TWIN_BUSINESS_CODE }),
    mappings: [
      {
        contextId,
        taskId: item.taskId,
        taskType: Number(requestChatModeOf(item, state)),
        businessCode: qaContextInfo.businessCode ?? '',
        source: 'pelmo',
        question: questionWords(item.question),
      },
    ],
  };
}
