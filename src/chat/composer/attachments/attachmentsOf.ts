import { FILE_SOURCE_MAP } from '~/app/base/conversation/chatConstants';
import type { A2AState } from '~/chat/engine/store/A2AState';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import {
  attachmentRecord,
  type AttachmentTask,
  type ChatAttachment,
} from '~/chat/engine/conversation/ChatAttachment';
import type { ConversationStore } from '~/chat/engine/store/ConversationStore';

/**
 * The next question's attachments as they stand now. Uploads, the host's reports and the parse watcher all replace this
 * list: each change starts from here, never from a copy.
 */
export const attachmentsOf = ({ chatDoc }: A2AState): ChatAttachment[] =>
  // Without `init` the list went with a question already.
  (chatDoc.init !== false && chatDoc.files) || [];

/** Names an attachment within the list. */
export const attachmentKey = (entry: ChatAttachment): string =>
  ('localTaskId' in entry && entry.localTaskId) || attachmentRecord(entry).fileId || '';

export function publishAttachments(store: ConversationStore, files: ChatAttachment[]): void {
  if (!files.length) {
    store.dispatch(a2aActions.clearChatDoc());
    return;
  }
  // Bare records came with the question before: they are finished.
  const tasks = files.map((entry): AttachmentTask => ('file' in entry ? entry : { fulfilled: true }));
  store.dispatch(
    a2aActions.setChatDoc({
      init: true,
      file: attachmentRecord(files[0]),
      files,
      loading: tasks.some(({ loading }) => loading),
      error: tasks.some(({ error }) => error),
      fulfilled: tasks.every(({ fulfilled }) => fulfilled),
      onlyImage: tasks.some(({ onlyImage }) => onlyImage),
      isUpDataing: false,
      isImageFlag: false,
      orvexFileSource: FILE_SOURCE_MAP.orvexBox,
      fileContentType: '0',
    }),
  );
}
