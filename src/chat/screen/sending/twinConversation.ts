import type { PersonalAssistant } from '~/chat/engine/protocol/AgentDescriptor';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import type { QAItem } from '~/chat/engine/conversation/QAItem';
import { summarizeTopic } from '~/chat/engine/services/chatDataApi';
import { appStore } from '~/chat/engine/store/store';
import { newId } from '~/app/base/records/dataHelpers';
import { trimmedTitle } from '~/app/base/conversation/expertNames';
import { ASSISTANTS_CHANGED_EVENT } from '~/chat/partners/assistantsChangedEvent';
import {
  bindPersonalAssistantConversation,
  checkConsultation,
  digitalTwinBusinessCode,
  editPersonalAssistantBinding,
  personalAssistantAutoReply,
} from '~/chat/partners/personalAssistantApi';
import { translate } from '~/i18n/translate';
import { showToast } from '~/ui/showToast';

const CONSULTATION_ENDED = 11018;

/** Whether the advisor still takes questions; "unknown" has been told to the user. */
export async function readConsultation(
  { relationshipId }: PersonalAssistant,
  isCurrent: () => boolean,
): Promise<'open' | 'ended' | 'unknown'> {
  try {
    await checkConsultation(relationshipId);
    return 'open';
  } catch (error) {
    if ((error as { code?: unknown } | null)?.code === CONSULTATION_ENDED) return 'ended';
    if (isCurrent()) void showToast(translate('digitalHumanConsultationCheckFailed'));
    return 'unknown';
  }
}

/** A question that the advisor no longer answers, with a word in his name. */
export const refusedQuestion = (
  question: string,
  chatMode: string,
  { consultationName }: PersonalAssistant,
): Partial<QAItem> => ({
  question,
  init: true,
  loading: false,
  isSaved: true,
  consultationDenied: true,
  replyRevealStartedAt: Date.now(),
  taskState: 'completed',
  chatMode,
  uiState: {
    componentName: 'Root',
    children: [
      {
        id: newId(),
        componentName: 'A2A.Markdown',
        properties: { text: personalAssistantAutoReply(consultationName) },
      },
    ],
  },
});

interface TwinQuestion {
  /** As it was typed. */
  question: string;
  /** Without references. */
  plainText: string;
  isCurrent: () => boolean;
}

async function titleFor(question: string, contextId: string): Promise<string> {
  const summary = await summarizeTopic({ question, contextId }).catch(() => undefined);
  return trimmedTitle(summary?.data ?? {}) || question.trim();
}

/**
 * Files a conversation under its advisor, or notes the latest question of one that is there already. Gives the id that
 * the first question's task must have; undefined for later ones.
 */
export async function fileTwinConversation(
  assistant: PersonalAssistant,
  { question, plainText, isCurrent }: TwinQuestion,
): Promise<string | undefined> {
  const { contextId, contextInfo, qaList } = appStore.getState().a2a;
  const known =
    contextInfo.contextId === contextId && contextInfo.bindingId
      ? contextInfo
      : assistant.conversations?.find((one) => one.contextId === contextId);
  // Questions that the advisor refused were never filed.
  if (known || qaList.some(({ consultationDenied }) => !consultationDenied)) {
    const title = trimmedTitle({ title: known?.title }) || plainText;
    await editPersonalAssistantBinding(String(known?.bindingId ?? ''), title, question);
    return undefined;
  }
  const taskId = newId();
  const title = await titleFor(plainText, contextId);
  if (!isCurrent()) return undefined;
  const details = { assistant, contextId, taskId, title, question, isCurrent };
  const binding = await bindPersonalAssistantConversation(details);
  if (!isCurrent()) return undefined;
  const businessCode = digitalTwinBusinessCode;
  const record = { contextId, ...binding, personalAssistant: assistant, businessCode };
  appStore.dispatch(a2aActions.setContextInfo(record));
  window.dispatchEvent(new Event(ASSISTANTS_CHANGED_EVENT));
  return taskId;
}
