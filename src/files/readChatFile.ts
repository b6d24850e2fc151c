import { toDocRecord } from '~/app/base/records/toDocRecord';
import type { AttachmentRecord } from '~/chat/engine/conversation/ChatAttachment';
import { IMAGE_FILE_EXTENSIONS } from '~/chat/engine/conversation/conversationConstants';
import { analyseImage, parseDocument } from '~/market/data/api/parseDocument';
import { settleRequest } from './trackedRequest';

function isImage({ fileName = '', fileExtension = '' }: AttachmentRecord): boolean {
  const extensions = [fileName, fileExtension].map((name) => name.split('.').pop()?.toUpperCase() ?? '');
  return extensions.some((extension) => IMAGE_FILE_EXTENSIONS.includes(extension));
}

/** What the service reads in a file that a question is about. Fails with what the user is told. */
export async function readChatFile(file: AttachmentRecord) {
  const call = isImage(file) ? analyseImage(file.fileId) : parseDocument(toDocRecord(file));
  const { data, error } = await settleRequest(call);
  if (error) throw error;
  return data;
}
