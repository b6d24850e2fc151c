import { useEffect } from 'react';
import { useSelector, useStore } from 'react-redux';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import type { AttachmentRecord, ChatDoc } from '~/chat/engine/conversation/ChatAttachment';
import type { ConversationState, ConversationStore } from '~/chat/engine/store/ConversationStore';

/** Uploads need no parsing of ours: their service reads them. */
const needsParsing = ({ file, loading, error, fulfilled, isUpDataing, onlyImage }: ChatDoc): boolean =>
  !!file && !loading && !error && !fulfilled && !isUpDataing && !onlyImage;

async function parse(store: ConversationStore, file: AttachmentRecord): Promise<void> {
  const write = (change: Partial<ChatDoc>) => store.dispatch(a2aActions.setChatDoc(change));
  write({ init: true, loading: true, file, error: false, fulfilled: false });
  let result: Partial<ChatDoc>;
  try {
    const { readChatFile } = await import('./readChatFile');
    const data = await readChatFile(file);
    result = { file: { ...file, ...data }, fulfilled: true };
  } catch (error) {
    console.warn('[ChatFileParseWatcher]', error);
    result = { error: true };
  }
  // The user may have removed the file meanwhile, or attached another.
  const { chatDoc } = store.getState().a2a;
  if (chatDoc.file === file && chatDoc.loading) write({ loading: false, ...result });
}

/** A picture that is still a file of the page goes into the user's space first. */
async function upload(store: ConversationStore, picture: File): Promise<void> {
  const write = (change: Partial<ChatDoc>) => store.dispatch(a2aActions.setChatDoc(change));
  write({ isImageFlag: false });
  let result: Partial<ChatDoc>;
  try {
    const { cloudUploadFlow } = await import('./cloudUploadFlow');
    const [start] = cloudUploadFlow({ showSuccessToast: false });
    const saved = await start(picture);
    const file = { ...store.getState().a2a.chatDoc.file, ...saved, fileSource: 'USER' };
    result = saved
      ? { init: true, file, error: false, fulfilled: false, onlyImage: false }
      : { error: true, onlyImage: true };
  } catch {
    // The code for it didn't come.
    result = { error: true, onlyImage: true };
  }
  const { upDataFile, isUpDataing } = store.getState().a2a.chatDoc;
  if (upDataFile === picture && isUpDataing) write({ loading: false, isUpDataing: false, ...result });
}

/** Has the document uploaded and parsed that the next question is about. Draws nothing. */
export function ChatFileParseWatcher() {
  const store: ConversationStore = useStore<ConversationState>();
  const waiting = useSelector(({ a2a: { chatDoc } }: ConversationState) =>
    needsParsing(chatDoc) ? chatDoc.file : null,
  );
  const picture = useSelector(({ a2a: { chatDoc } }: ConversationState) =>
    chatDoc.isImageFlag ? chatDoc.upDataFile : undefined,
  );
  useEffect(() => {
    if (picture) void upload(store, picture);
  }, [picture, store]);
  useEffect(() => {
    if (waiting) void parse(store, waiting);
  }, [waiting, store]);
  return null;
}
