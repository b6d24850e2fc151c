import { FLOW_TYPE_MAP } from '~/app/base/conversation/chatConstants';
import type { ChatAttachment } from '~/chat/engine/conversation/ChatAttachment';
import { publishAttachments } from '~/chat/composer/attachments/attachmentsOf';
import {
  buildAttachmentFields,
  MAX_MESSAGE_ATTACHMENTS,
} from '~/chat/engine/conversation/questionAttachments';
import { appStore } from '~/chat/engine/store/store';
import { filesOwnerId } from '~/files/store/filesOwnerId';
import { translate } from '~/i18n/translate';
import { showToast } from '~/ui/showToast';
import { attachRemakeBoard } from '~/chat/session/attachRemakeBoard';
import { startNewSession } from '~/chat/session/startNewSession';

/** What a screen hands over with its prompt. */
interface RemakePayload {
  prompt: string;
  source?: string;
  autoFocus?: boolean;
  previewUrl?: string;
  name?: string;
  filesOwner?: string;
  fileAttachments?: ChatAttachment[];
  /** Files that only the host can upload. */
  nativeFileUploadTransferId?: string;
}

const AGENT = { targetChatMode: FLOW_TYPE_MAP.AGENT };

function takeHostFiles({ nativeFileUploadTransferId: transferId }: RemakePayload): void {
  const handler = window.webkit?.messageHandlers?.orvexRemake;
  if (!handler?.postMessage) {
    void showToast(translate('remake.filesUnavailable'));
    return;
  }
  startNewSession(AGENT);
  handler.postMessage({ action: 'startLibraryFileUploads', transferId });
}

function takeFiles(files: ChatAttachment[]): void {
  if (files.length > MAX_MESSAGE_ATTACHMENTS) {
    void showToast(translate('ChatTooManyAttachments', { count: MAX_MESSAGE_ATTACHMENTS }));
    return;
  }
  try {
    buildAttachmentFields(files, null, []);
  } catch (error) {
    void showToast((error as Error).message);
    return;
  }
  startNewSession(AGENT);
  publishAttachments(appStore, files);
}

/**
 * Begins a conversation with the prompt or the files that another screen has prepared. Gives whether the message box is to
 * take the focus; undefined when there is nothing.
 */
export function takeRemake(): boolean | undefined {
  const payload = window.__orvexRemakePayload as Partial<RemakePayload> | undefined;
  if (typeof payload?.prompt !== 'string') return undefined;
  delete window.__orvexRemakePayload;
  const { prompt, source, previewUrl, name = '', filesOwner, fileAttachments } = payload;
  const hasHostFiles = typeof payload.nativeFileUploadTransferId === 'string';
  if ((hasHostFiles || fileAttachments) && filesOwner !== filesOwnerId()) {
    void showToast(translate('remake.accountChanged'));
  } else if (hasHostFiles) takeHostFiles({ ...payload, prompt });
  else if (Array.isArray(fileAttachments)) takeFiles(fileAttachments);
  else {
    startNewSession({ ...AGENT, pendingPrompt: prompt, entrySource: source });
    if (previewUrl) void attachRemakeBoard({ previewUrl, name });
  }
  return payload.autoFocus !== false;
}
