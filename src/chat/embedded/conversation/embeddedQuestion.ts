import { buildQuestionTypes } from '~/app/base/conversation/buildQuestionTypes';
import { FLOW_TYPE_MAP } from '~/app/base/conversation/chatConstants';
import { debugModelTiers } from '~/app/base/conversation/modelTiers';
import { newId } from '~/app/base/records/dataHelpers';
import { buildAttachmentFields, fileReferences } from '~/chat/engine/conversation/questionAttachments';
import type { MessageStreamParams } from '~/chat/engine/protocol/StreamEvent';
import type { A2AState } from '~/chat/engine/store/A2AState';
import { getMessageType, resolveRequestChatMode } from '~/chat/engine/stream/questionRequest';
import { formatSkillPrefix, getSendSkills } from '~/chat/session/sessionModes';
import { stockTagsText, stockTagText } from '~/chat/tags/codec/stockTags';
import type { AssetsChatItem } from './AssetsChatItem';
import { sourceInfo, type EmbeddedSource } from './embeddedSources';

/** The security whose page the chat belongs to. */
export interface StockContext {
  zoltCode: string;
  name: string;
  /** Its figures in words. */
  contextBlock: string;
}

export interface SendOptions {
  messageType?: string;
  replyId?: string;
  [field: string]: unknown;
}

/** What the agent is told of a question beside its text. */
export interface QuestionDetails {
  chatMode: string;
  data: Record<string, unknown>;
  skills: ReturnType<typeof getSendSkills>;
}

/** What the screen around a chat adds to its questions. It may change at any time. */
export interface QuestionSetting {
  stock?: StockContext;
  /** What the agent calls the expert, where he is looked up. */
  expertName?: string;
  /** Makes the text that is sent of the user's own. */
  prepareQuestion?: (words: string) => string;
  /** As long as it says no, no question leaves. */
  canSend?: () => boolean;
}

function stockPrefix({ zoltCode, name, contextBlock }: StockContext): string {
  const block = contextBlock.trim();
  if (!block) return stockTagText({ code: zoltCode, name: name || zoltCode });
  // Without a mark at its end it would run into the question.
  return block.includes('<current-stock>') ? block : `<current-stock>${block}</current-stock>\n`;
}

/** The text that is sent: what the question is about, the skills, then the words. */
export function embeddedQuestionText(
  words: string,
  source: EmbeddedSource,
  { stock, prepareQuestion = (text) => text }: QuestionSetting,
  { selectedSkills, selectedSecurities }: A2AState,
): string {
  const skilled = formatSkillPrefix(getSendSkills({ selectedSkills })) + prepareQuestion(words);
  if (source === 'stock-detail' && stock?.zoltCode) return stockPrefix(stock) + skilled;
  return stockTagsText(selectedSecurities) + skilled;
}

/** Members whose condition fails are left out: the agent tells absent from empty. */
export function questionDetails(
  state: A2AState,
  source: EmbeddedSource,
  { expertName }: QuestionSetting,
  previous: AssetsChatItem | undefined,
  { messageType, replyId, ...more }: SendOptions,
): QuestionDetails {
  const { chatDoc, orvexConfigs, qaContextInfo } = state;
  const skills = getSendSkills({ selectedSkills: state.selectedSkills });
  const selectedSkillIds = skills.map(({ skillId }) => skillId);
  const chatMode = resolveRequestChatMode({ chatMode: FLOW_TYPE_MAP.AGENT, qaContextInfo, selectedSkillIds });
  const fileIds = fileReferences(chatDoc);
  const modelTiers = debugModelTiers(orvexConfigs.modelTiers);
  const type = messageType || getMessageType(previous && { uiState: previous.uiState, chatMode: '' }, {});
  const activeSubAgent = expertName || sourceInfo(source).activeSubAgent;
  return {
    chatMode,
    skills,
    data: {
      channel: 'app',
      chatMode,
      ...(chatMode !== FLOW_TYPE_MAP.AGENT && { originalChatMode: FLOW_TYPE_MAP.AGENT }),
      switchMode: orvexConfigs.switchMode,
      ...(modelTiers && { modelTiers }),
      selectedSkillIds,
      ...(fileIds.length > 0 && buildAttachmentFields(chatDoc.files, chatDoc.file, fileIds)),
      questionType: buildQuestionTypes({ questionType: '', fileIds }),
      ...(replyId && { replyId }),
      ...(type && { type }),
      ...more,
      ...(activeSubAgent && { activeSubAgent }),
      timezone: Intl.DateTimeFormat().resolvedOptions().timeZone,
    },
  };
}

/** The params of "message/stream". */
export function embeddedStreamParams(
  item: AssetsChatItem,
  text: string,
  index: number,
  { chatMode, data }: QuestionDetails,
): MessageStreamParams {
  const { taskId, contextId, questionIndex, selectedSkillIds } = item;
  return {
    message: {
      role: 'user',
      kind: 'message',
      messageId: newId(),
      taskId,
      contextId,
      parts: [
        { kind: 'text', text },
        {
          kind: 'data',
          data: { ...data, index, questionIndex, itemContextId: contextId },
          metadata: { key: 'Zolt.ZoltSearch.ChatService.A2A', version: '1.0.0' },
        },
      ],
    },
    metadata: { agentCard: {}, activatedSkills: chatMode === FLOW_TYPE_MAP.DEFAULT ? [] : selectedSkillIds },
  };
}
