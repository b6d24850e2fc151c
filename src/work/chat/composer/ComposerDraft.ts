import {
  attachmentRecord,
  type ChatAttachment,
  type ChatDoc,
} from '~/chat/engine/conversation/ChatAttachment';
import type { SelectedSkill } from '~/chat/engine/conversation/QAItem';
import type { SelectedSecurity } from '~/chat/engine/store/A2AState';
import { newId } from '~/app/base/records/dataHelpers';
import type { SentFile } from '../../data/composer/toMessageFiles';

export interface WorkComposerSubmission {
  /** The same for a message that is sent again as it is: the service keeps one. */
  clientMsgId: string;
  /** What exactly was sent; the names in it may have changed since. */
  messageText: string;
  /** Of everything that the user has entered. */
  fingerprint: string;
}

/** What stands in a composer while nobody sees it. */
export interface WorkComposerDraft {
  text: string;
  chatDoc?: ChatDoc;
  /** Who leads the message, where the user has chosen somebody. */
  primaryExpertId?: string;
  skills?: SelectedSkill[];
  stocks?: SelectedSecurity[];
  /** Of the last try. */
  submission?: WorkComposerSubmission;
  error?: string;
}

export const fingerprintOf = (
  { text, primaryExpertId = '', skills = [], stocks = [] }: WorkComposerDraft,
  files: readonly SentFile[],
): string =>
  JSON.stringify([
    text.trim(),
    files,
    primaryExpertId,
    skills.map(({ skillId }) => skillId),
    stocks.map(({ code }) => code),
  ]);

/** For what the user sends now: the last try's again when nothing has changed since. */
export function submissionOf(
  draft: WorkComposerDraft,
  files: readonly SentFile[],
  messageText: string,
): WorkComposerSubmission {
  const fingerprint = fingerprintOf(draft, files);
  const { submission } = draft;
  return submission?.fingerprint === fingerprint
    ? submission
    : { clientMsgId: newId(), messageText, fingerprint };
}

const INTERRUPTED = '文件上传已中断，请移除后重新选择文件';

const isUnderWay = (entry: object) => 'loading' in entry && entry.loading === true;

/** Files as they come back: an upload doesn't go on while its page is away. */
export function restoreChatDoc(chatDoc: ChatDoc | undefined): ChatDoc | undefined {
  if (!chatDoc) return undefined;
  const { files = [], isUpDataing, isImageFlag, loading, file } = chatDoc;
  const isBroken = isUpDataing || isImageFlag || files.some(isUnderWay) || (loading && !file?.fileId);
  if (!isBroken) return { ...chatDoc, loading: false, fulfilled: loading ? false : chatDoc.fulfilled };
  const stop = (entry: ChatAttachment): ChatAttachment => ({
    ...entry,
    loading: false,
    error: true,
    fulfilled: false,
    status: 'error',
    onlyImage: true,
    file: { ...attachmentRecord(entry), errorMessage: INTERRUPTED },
  });
  return {
    ...chatDoc,
    files: files.map((entry) => (isUnderWay(entry) ? stop(entry) : entry)),
    loading: false,
    isUpDataing: false,
    isImageFlag: false,
    error: true,
    fulfilled: false,
    onlyImage: true,
  };
}
