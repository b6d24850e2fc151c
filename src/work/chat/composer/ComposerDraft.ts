import type { ComposerExpert } from '~/chat/composer/pickers/ProjectScope';
import { expertKey } from '~/chat/composer/pickers/ProjectScope';
import { skillTagSegment } from '~/chat/composer/bar/triggers/skillTagSegment';
import {
  attachmentRecord,
  type ChatAttachment,
  type ChatDoc,
} from '~/chat/engine/conversation/ChatAttachment';
import { newId } from '~/app/base/records/dataHelpers';
import { expertTagSegment } from '~/chat/tags/codec/expertTags';
import { serializeTagSegments } from '~/chat/tags/codec/serializeTagSegments';
import { stockTagSegment } from '~/chat/tags/codec/stockTags';
import type { SentFile } from '../../data/composer/toMessageFiles';
import type { ChatBelongings } from './borrowChatStore';

export interface WorkComposerSubmission {
  /** The same for a message that is sent again as it is: the service keeps one. */
  clientMsgId: string;
  /** What exactly was sent; the names in it may have changed since. */
  messageText: string;
  /** Of everything that the user has entered. */
  fingerprint: string;
}

/** What stands in a composer while nobody sees it. What was chosen beside the text is there only where it isn't in it. */
export interface WorkComposerDraft extends Partial<ChatBelongings> {
  text: string;
  /** Who leads the message, where the user has chosen somebody. */
  primaryExpertId?: string;
  selectedExperts?: ComposerExpert[];
  /** Of the last try. */
  submission?: WorkComposerSubmission;
  error?: string;
}

export const fingerprintOf = (
  {
    text,
    primaryExpertId = '',
    selectedSkills = [],
    selectedSecurities = [],
    selectedExperts = [],
    activeSubAgent = null,
  }: WorkComposerDraft,
  files: readonly SentFile[],
): string =>
  JSON.stringify([
    text.trim(),
    files,
    primaryExpertId,
    selectedSkills.map(({ skillId }) => skillId),
    selectedSecurities.map(({ code }) => code),
    selectedExperts.map(expertKey),
    activeSubAgent,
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

/** What was chosen beside the text comes to stand at its head, for a composer that has it among the words. */
export function migrateComposerDraft(draft: WorkComposerDraft): WorkComposerDraft {
  const { selectedExperts = [], selectedSkills = [], selectedSecurities = [], ...rest } = draft;
  const chosen = [
    ...selectedExperts.map(expertTagSegment),
    ...selectedSkills.map(skillTagSegment),
    ...selectedSecurities.map(stockTagSegment),
  ];
  const tags = chosen.map((segment) => (segment ? serializeTagSegments([segment]) : ''));
  return { ...rest, text: tags.filter((tag) => !draft.text.includes(tag)).join('') + draft.text };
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
