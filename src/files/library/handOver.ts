import { uploadedAttachment } from '~/chat/composer/attachments/uploadedAttachment';
import { uploadFile } from '~/chat/composer/attachments/uploadFile';
import type { AttachmentRecord } from '~/chat/engine/conversation/ChatAttachment';
import { MAX_MESSAGE_ATTACHMENTS } from '~/chat/engine/conversation/questionAttachments';
import { buildCloudLibraryAttachment } from '../store/cloudLibraryAttachment';
import type { FileEntry } from '../store/FileEntry';
import type { LibrarySource } from './libraryOf';

declare global {
  interface Window {
    /** The host's chat knows files that lie in the cloud. */
    __orvexCloudLibraryAttachmentsSupported?: boolean;
  }
}

interface HandOver {
  source: LibrarySource;
  owner: string;
  /** How far it is, for the user. */
  onStatus: (text: string) => void;
  /** Says no once the user has moved on. */
  isCurrent: () => boolean;
  signal: AbortSignal;
}

/** A file that only the host can upload. */
interface NativeFileUpload {
  name: string;
  type: string;
  size: number;
  base64: string;
}

function contentOf({ blob, name }: FileEntry): File {
  if (!(blob instanceof Blob)) throw new Error('本地文件不可用');
  return new File([blob], name, { type: blob.type });
}

/** What a question needs to name these files: those of the device are uploaded first. */
async function prepareChatAttachments(
  entries: readonly FileEntry[],
  { source, onStatus, isCurrent, signal }: HandOver,
): Promise<AttachmentRecord[]> {
  if (source === 'cloud') return entries.map((entry) => buildCloudLibraryAttachment(entry));
  const attachments: AttachmentRecord[] = [];
  for (const [index, entry] of entries.entries()) {
    const file = contentOf(entry);
    const place = `${index + 1}/${entries.length}：${entry.name}`;
    const result = await uploadFile(file, {
      signal,
      assertActive: () => {
        if (!isCurrent()) throw new DOMException('Upload canceled', 'AbortError');
      },
      onProgress: ({ percent }) => onStatus(`正在上传 ${place} ${percent}%`),
    }).catch((cause: Error) => {
      // Its own words are for logs.
      throw cause.name === 'AbortError' ? cause : new Error(`${entry.name} 上传失败，请重试`, { cause });
    });
    attachments.push(uploadedAttachment(result));
  }
  return attachments;
}

const readBase64 = (file: Blob): Promise<string> =>
  new Promise((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve(String(reader.result).split(',')[1] ?? '');
    reader.onerror = () => reject(new Error('文件读取失败'));
    reader.readAsDataURL(file);
  });

const prepareNativeFileUploads = (entries: readonly FileEntry[]): Promise<NativeFileUpload[]> =>
  Promise.all(
    entries.map(async (entry) => {
      const { name, type, size } = contentOf(entry);
      return { name, type, size, base64: await readBase64(entry.blob!) };
    }),
  );

/** Everything that the chat is given to begin a question about these files; undefined when the user has moved on. */
export async function prepareHandOver(
  entries: readonly FileEntry[],
  options: HandOver,
): Promise<object | undefined> {
  if (entries.length > MAX_MESSAGE_ATTACHMENTS) {
    throw new Error(`每次最多添加 ${MAX_MESSAGE_ATTACHMENTS} 个文件`);
  }
  const { source, owner, isCurrent } = options;
  const hasHost = !!window.webkit?.messageHandlers?.orvexRemake?.postMessage;
  if (source === 'cloud' && hasHost && !window.__orvexCloudLibraryAttachmentsSupported) {
    throw new Error('当前客户端暂不支持资料引用，请更新客户端后重试');
  }
  const files =
    source === 'local' && hasHost
      ? { nativeFileUploads: await prepareNativeFileUploads(entries) }
      : { fileAttachments: await prepareChatAttachments(entries, options) };
  if (!isCurrent()) return undefined;
  return {
    prompt: '',
    ...(source === 'cloud' && { attachmentSource: 'cloud-library' }),
    ...files,
    filesOwner: owner,
  };
}
