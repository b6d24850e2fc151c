/*
 * Turns the composer's attachments into the id, name, media type and address that a message
 * carries. Each entry is unpacked to its record, then its address is taken from the record or
 * built for an upload. A single file that lacks id, name or address makes the whole call throw.
 */
import { PRODUCT_ORIGIN } from '~/app/base/settings';
import { uploadedFilePath } from '~/app/net/uploadedFilePath';
import {
  attachmentRecord,
  type AttachmentRecord,
  type ChatDoc,
} from '~/chat/engine/conversation/ChatAttachment';
import { safeHttpUrl } from '../records/safeHttpUrl';

export interface SentFile {
  id: string;
  name: string;
  /** Media type. */
  type: string;
  url: string;
}

type FileRecord = AttachmentRecord & { id?: string; mimeType?: string; contentType?: string };

const MEDIA_TYPES: Partial<Record<string, string>> = {
  pdf: 'application/pdf',
  jpg: 'image/jpeg',
  jpeg: 'image/jpeg',
  png: 'image/png',
  gif: 'image/gif',
  webp: 'image/webp',
  txt: 'text/plain',
  csv: 'text/csv',
};

function mediaType(file: FileRecord, name: string): string {
  // Only a value shaped like text/csv is believed; a bare "pdf" is passed over and the extension
  // decides.
  const told = [file.mimeType, file.contentType, file.type, file.fileType];
  // Without a dot `lastIndexOf` gives -1, so the slice begins at 0 and the whole name is looked up
  // as the extension.
  const extension = file.fileExt || file.fileExtension || name.slice(name.lastIndexOf('.') + 1);
  return (
    told.find((type) => type && /^[\w.+-]+\/[\w.+-]+$/.test(type)) ??
    MEDIA_TYPES[extension.replace(/^\./, '').toLowerCase()] ??
    'application/octet-stream'
  );
}

const isUpload = ({ sourceCategory, fileSource = '' }: FileRecord) =>
  sourceCategory === 'UPLOAD' || ['USER', 'Zolt.Brevant.Web'].includes(fileSource);

function toSentFile(file: FileRecord): SentFile {
  const id = String(file.fileId || file.id || '');
  const name = file.fileName || file.name || '';
  const upload = PRODUCT_ORIGIN + uploadedFilePath(name, id);
  // An upload's address is built only when the record has no link at all. A link that is refused
  // isn't replaced by it.
  const url = safeHttpUrl(file.fileLink || file.url || (id && name && isUpload(file) ? upload : ''));
  if (!id || !name || !url) throw new Error('文件缺少可发送的引用，请重新选择文件');
  return { id, name, type: mediaType(file, name), url };
}

/** The composer's files as a message names them. Fails with words for the user. */
export function toMessageFiles(chatDoc?: Partial<ChatDoc>): SentFile[] {
  if (chatDoc?.init !== true) return [];
  const { files, file } = chatDoc;
  const entries = files?.length ? files : file ? [file] : [];
  return entries.map((entry) => toSentFile(attachmentRecord(entry)));
}
