import { FILE_SERVICE_ORIGIN } from '~/app/base/settings';
import type { AttachmentRecord } from '~/chat/engine/conversation/ChatAttachment';
import { cloudFilePath } from './createCloudFilesApi';
import type { FileEntry } from './FileEntry';

const office = 'application/vnd.openxmlformats-officedocument';

const MEDIA_TYPES: Record<string, string> = {
  pdf: 'application/pdf',
  doc: 'application/msword',
  docx: `${office}.wordprocessingml.document`,
  xls: 'application/vnd.ms-excel',
  xlsx: `${office}.spreadsheetml.sheet`,
  ppt: 'application/vnd.ms-powerpoint',
  pptx: `${office}.presentationml.presentation`,
  csv: 'text/csv',
  txt: 'text/plain',
  md: 'text/markdown',
  html: 'text/html',
  htm: 'text/html',
  json: 'application/json',
  png: 'image/png',
  jpg: 'image/jpeg',
  jpeg: 'image/jpeg',
  gif: 'image/gif',
  webp: 'image/webp',
  zip: 'application/zip',
};

const hasControlCharacter = (text: string) => [...text].some((character) => character < ' ');

/** Where an attachment of the library is read; fails unless its address is that of its own file. */
export function cloudLibraryAttachmentPath({
  fileId,
  name,
  fileName,
  url,
  fileLink,
}: AttachmentRecord): string {
  const id = String(fileId ?? '');
  const title = name || fileName || '';
  const isNamed =
    !!title.trim() && title.length <= 512 && !/[\\/]/.test(title) && !hasControlCharacter(title);
  if (!/^[\w-]{1,256}$/.test(id) || !isNamed) throw new Error('资料库附件标识无效');
  const path = cloudFilePath(id, title);
  const address = new URL(url || fileLink || '');
  const { protocol, username, password, search, hash, pathname } = address;
  const isPlain = protocol === 'https:' && ![username, password, search, hash].some(Boolean);
  if (!isPlain || pathname !== path || (url && fileLink && url !== fileLink)) {
    throw new Error('资料库附件地址不一致');
  }
  return path;
}

/** Makes the attachment by which a question names a file of the personal space. */
export function buildCloudLibraryAttachment(
  { file_id: id = '', name, size = 0 }: FileEntry,
  origin: string = FILE_SERVICE_ORIGIN,
): AttachmentRecord {
  const { protocol, username, password, origin: base } = new URL(origin);
  if (protocol !== 'https:' || username || password) throw new Error('文件服务地址无效');
  const bytes = Number(size);
  if (!Number.isSafeInteger(bytes) || bytes < 0) throw new Error('文件大小无效');
  const dot = name.lastIndexOf('.') + 1;
  const extension = dot ? name.slice(dot).toLowerCase() : '';
  const address = base + cloudFilePath(id, name);
  const attachment = {
    attachmentSource: 'cloud-library',
    fileId: id,
    name,
    fileName: name,
    displayName: name,
    type: MEDIA_TYPES[extension || name.toLowerCase()] ?? 'application/octet-stream',
    size: bytes,
    fileExtension: extension && `.${extension}`,
    fileExt: extension.toUpperCase(),
    sourceCategory: 'chat-library',
    fileLink: address,
    url: address,
  };
  cloudLibraryAttachmentPath(attachment);
  return attachment;
}
