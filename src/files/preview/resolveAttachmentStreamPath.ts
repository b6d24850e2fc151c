import { parseUrl } from '~/app/base/links/parseUrl';
import { PRODUCT_ORIGIN } from '~/app/base/settings';
import { type AttachmentRecord, type ChatAttachment } from '~/chat/engine/conversation/ChatAttachment';
import { isCloudLibraryAttachment } from '~/chat/engine/conversation/questionAttachments';
import { cloudLibraryAttachmentPath } from '../store/cloudLibraryAttachment';

const STREAM = '/ZoltBrevantWeb/node/getFileStream/';

/** Under which name the service keeps the file; "" unless the path names one. */
function storedName(path: string): string {
  try {
    const name = path.startsWith(STREAM) ? decodeURIComponent(path.slice(STREAM.length)) : '';
    return /[\\/]/.test(name) ? '' : name;
  } catch {
    return '';
  }
}

/**
 * Where a file that the user attached is read: on the page's own origin, whatever host its address names. Fails with a
 * text for the user unless the address agrees with everything else that the record says.
 */
export function resolveAttachmentStreamPath(
  attachment: AttachmentRecord & { storedFileName?: string },
  origin: string = window.location.origin,
): string {
  if (isCloudLibraryAttachment(attachment as ChatAttachment)) return cloudLibraryAttachmentPath(attachment);
  const { fileLink, url, fileId, docId, storedFileName } = attachment;
  const address = parseUrl(fileLink || url || '', origin);
  if (!address) throw new Error('附件地址不受支持');
  const { username, password, hash, pathname, searchParams } = address;
  const name = storedName(pathname);
  const isOurs = [origin, PRODUCT_ORIGIN].includes(address.origin);
  if (!isOurs || !name || username || password || hash) throw new Error('附件地址不受支持');
  const id = String(fileId || docId || '');
  if (!id) throw new Error('附件标识无效');
  const named = searchParams.getAll('fileId');
  if (named.length !== 1 || named[0] !== id) throw new Error('附件标识不一致');
  if (storedFileName && storedFileName !== name) throw new Error('附件文件名不一致');
  return `${STREAM}file?fileId=${encodeURIComponent(id)}`;
}
