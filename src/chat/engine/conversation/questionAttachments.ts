import { FILE_SOURCE_MAP } from '~/app/base/conversation/chatConstants';
import { translate } from '~/i18n/translate';
import {
  attachmentRecord,
  type AttachmentRecord,
  type ChatAttachment,
  type ChatDoc,
  type QuestionFileRef,
} from './ChatAttachment';

/** Files that one question can take along when the server holds any of them. */
export const MAX_MESSAGE_ATTACHMENTS = 5;

export const isCloudLibraryAttachment = (entry: ChatAttachment): boolean =>
  attachmentRecord(entry).attachmentSource === 'cloud-library';

/** A file still on its way through the gateway counts, too. */
function isHeldByServer(entry: ChatAttachment): boolean {
  const { uploadTransport, messageTransport } = attachmentRecord(entry);
  return (
    uploadTransport === 'aggregation' || messageTransport === 'zolt-files' || isCloudLibraryAttachment(entry)
  );
}

export const hasServerAttachment = (files: ChatAttachment[] = []): boolean => files.some(isHeldByServer);

/** Lists of equal signature hold the same files. */
export const attachmentSignature = (files: ChatAttachment[] = []): string =>
  files
    .map((entry) => {
      const localTaskId = 'localTaskId' in entry ? entry.localTaskId : '';
      return `${localTaskId ?? ''}:${attachmentRecord(entry).fileId ?? ''}`;
    })
    .join('|');

interface AttachmentFields {
  files?: AttachmentRecord[];
  file?: AttachmentRecord;
  fileIds?: QuestionFileRef[];
}

/** What a question tells the agent about its files. Throws a text for the user when one can't be sent. */
export function buildAttachmentFields(
  files: ChatAttachment[] | null | undefined,
  file: AttachmentRecord | null | undefined,
  fileIds: QuestionFileRef[] | null | undefined,
): AttachmentFields {
  const entries = files ?? [];
  if (entries.some((entry) => isHeldByServer(entry) && !attachmentRecord(entry).fileId)) {
    throw new Error(translate('ChatAttachmentInvalid'));
  }
  return {
    ...(entries.length > 0 && { files: entries.map(attachmentRecord) }),
    ...(file && { file }),
    ...(fileIds?.length && { fileIds }),
  };
}

function fileReference(entry: ChatAttachment): QuestionFileRef {
  const { fileId = '', fileSource, sourceCategory, fileExt = '', fileName = '' } = attachmentRecord(entry);
  const isOwn = fileSource === 'USER' || sourceCategory === 'UPLOAD';
  return {
    fileId,
    fileSrc: String(isOwn ? FILE_SOURCE_MAP.orvexBox : FILE_SOURCE_MAP.ocean),
    fileType: fileExt.toLowerCase(),
    fileRecall: '1',
    fileName,
  };
}

/** What a question says of the composer's attachments. */
export function fileReferences({ init, fulfilled, files = [], file }: ChatDoc): QuestionFileRef[] {
  if (!init || !fulfilled) return [];
  return (files.length > 0 ? files : file ? [file] : []).map(fileReference);
}
