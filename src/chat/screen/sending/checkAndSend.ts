import { buildQuestionTypes } from '~/app/base/conversation/buildQuestionTypes';
import { FLOW_TYPE_MAP } from '~/app/base/conversation/chatConstants';
import { debugModelTiers } from '~/app/base/conversation/modelTiers';
import { trackChatActionIfEnabled, trackEvent } from '~/app/host/tracking/trackingAdapter';
import type { A2AState } from '~/chat/engine/store/A2AState';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { type ChatDoc } from '~/chat/engine/conversation/ChatAttachment';
import { checkPointsBalance } from '~/chat/engine/conversation/pointsBalance';
import type { QAItem } from '~/chat/engine/conversation/QAItem';
import {
  buildAttachmentFields,
  fileReferences,
  hasServerAttachment,
  MAX_MESSAGE_ATTACHMENTS,
} from '~/chat/engine/conversation/questionAttachments';
import { appStore } from '~/chat/engine/store/store';
import { parseAssetReferences } from '~/chat/engine/conversation/assetReferences';
import { translate } from '~/i18n/translate';
import { failWhenLate } from '~/ui/load/failWhenLate';
import { showToast } from '~/ui/showToast';
import { getSendSkills, getSessionModeOfComposer } from '~/chat/session/sessionModes';
import { beginAttempt, type SendAttempt } from './beginAttempt';
import { keepUntilHeard } from './keepUntilHeard';
import { questionText } from './questionText';
import { registerConversation } from '~/chat/engine/filing/registerConversation';
import type { SendingPage } from './SendQuestion';

const readState = (): A2AState => appStore.getState().a2a;

/** Tells the user why the files can't go along. */
function areFilesValid({ files = [], file }: ChatDoc): boolean {
  if (files.length > MAX_MESSAGE_ATTACHMENTS) {
    void showToast(translate('ChatTooManyAttachments', { count: MAX_MESSAGE_ATTACHMENTS }));
    return false;
  }
  try {
    buildAttachmentFields(files, file, []);
    return true;
  } catch (error) {
    void showToast((error as Error).message || translate('ChatAttachmentInvalid'));
    return false;
  }
}

function newQuestion(question: string, questionType: string | undefined, state: A2AState): Partial<QAItem> {
  const { chatDoc, orvexConfigs, activeSubAgent, qaContextInfo } = state;
  const { chatMode, switchMode, modelTiers } = orvexConfigs;
  const skills = getSendSkills(state);
  const fileIds = fileReferences(chatDoc);
  return {
    question: questionText(question, state),
    fileIds,
    loading: true,
    chatMode,
    file: chatDoc.file,
    files: chatDoc.files,
    questionType: buildQuestionTypes({ questionType, fileIds }),
    switchMode,
    modelTiers: debugModelTiers(modelTiers) ?? null,
    selectedSkillMetas: skills.map(({ skillId, nameCn, nameEn, descriptionCn, descriptionEn }) => ({
      skillId,
      nameCn,
      nameEn,
      descriptionCn,
      descriptionEn,
    })),
    selectedSkillIds: skills.map(({ skillId }) => skillId),
    activeSubAgent,
    selectedExpertMeta: qaContextInfo.expertMeta ?? null,
    ...(state.qaList.length === 0 &&
      state.sessionMode === 'CREATE_SKILL' && { sessionMode: state.sessionMode }),
  };
}

/** The kind under which the service lists the conversation. */
function conversationType(state: A2AState): number {
  const { chatMode } = state.orvexConfigs;
  if (chatMode === FLOW_TYPE_MAP.REASON) return Number(chatMode);
  return Number(getSendSkills(state).length > 0 ? FLOW_TYPE_MAP.AGENT : chatMode);
}

interface TypedQuestion {
  question: string;
  questionType?: string;
}

async function send(
  { question, questionType }: TypedQuestion,
  { person, isNewHome, boxName }: SendingPage,
  { isCurrent }: SendAttempt,
): Promise<boolean> {
  const { dispatch } = appStore;
  const twin = person && (await import('./twinConversation'));
  if (twin) {
    const consultation = await twin.readConsultation(person, isCurrent);
    if (!isCurrent() || consultation === 'unknown') return false;
    if (consultation === 'ended') {
      dispatch(
        a2aActions.appendQAItem(twin.refusedQuestion(question, readState().orvexConfigs.chatMode, person)),
      );
      return true;
    }
  }
  const { ok, insufficient } = await checkPointsBalance(readState().qaContextInfo.businessCode);
  if (!isCurrent()) return false;
  if (insufficient) dispatch(a2aActions.setShowRechargeDialog(true));
  if (!ok) return false;

  trackEvent('chat.question.send');
  trackChatActionIfEnabled('send', { chat_type: person ? '与专业人士的对话' : 'orvex对话' });
  const plainText = parseAssetReferences(question).text;
  let taskId: string | undefined;
  if (twin) {
    try {
      // Its steps and their repetitions would wait for minutes on a dead line.
      taskId = await failWhenLate(twin.fileTwinConversation(person, { question, plainText, isCurrent }));
    } catch {
      if (isCurrent()) void showToast(translate('refreshFailed'), { icon: 'fail' });
      return false;
    }
    if (!isCurrent()) return false;
  }

  // What the composer holds now belongs to the question; only then is it taken out.
  const state = readState();
  const item = newQuestion(question, questionType, state);
  const isFirst = state.qaList.length === 0;
  if (isFirst && isNewHome && !person) {
    void registerConversation(appStore, { title: plainText.trim(), type: conversationType(state) });
  }
  if (!hasServerAttachment(state.chatDoc.files)) dispatch(a2aActions.clearChatDoc());
  dispatch(a2aActions.setSelectedSecurities([]));
  if (isFirst) {
    const { chatMode } = state.orvexConfigs;
    dispatch(a2aActions.setSessionMode(getSessionModeOfComposer({ ...state, chatMode })));
  }
  dispatch(a2aActions.appendQAItem({ ...item, ...(taskId && { index: taskId }) }));
  if (taskId) dispatch(a2aActions.updateQAByIndex({ index: taskId, taskId }));
  keepUntilHeard(boxName, question);
  dispatch(a2aActions.setChatLoading(true));
  return true;
}

/** Checks a question and puts it into the conversation; its row then asks the agent. */
export async function checkAndSend(
  typed: TypedQuestion,
  readPage: () => SendingPage | null,
): Promise<boolean> {
  const page = readPage();
  const { chatDoc } = readState();
  if (!typed.question || !page?.isReady || chatDoc.loading || chatDoc.error) return false;
  const hasServerFiles = hasServerAttachment(chatDoc.files);
  if (hasServerFiles && !areFilesValid(chatDoc)) return false;
  const attempt = beginAttempt(readPage, hasServerFiles);
  if (!attempt) return false;
  try {
    return await send(typed, page, attempt);
  } finally {
    attempt.end();
  }
}
