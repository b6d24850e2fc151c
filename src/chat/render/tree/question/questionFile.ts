import { formatFileSize } from '~/app/base/records/dataHelpers';
import type { AttachmentRecord } from '~/chat/engine/conversation/ChatAttachment';
import { CHAT_DOC_TYPE_MAP, IMAGE_FILE_EXTENSIONS } from '~/chat/engine/conversation/conversationConstants';

/** A file or document that a question was asked about. */
export interface QuestionFile extends AttachmentRecord {
  /** "snap": a screenshot, kept under a name of its own. */
  origin?: string;
  snapImgName?: string;
}

/** In upper case, without its dot; "" when the name has none. */
const extensionOf = ({ name, docName, fileName }: QuestionFile): string =>
  (/\.([a-z0-9]+)$/i.exec(name || docName || fileName || '')?.[1] ?? '').toUpperCase();

export const isImage = (file: QuestionFile): boolean => IMAGE_FILE_EXTENSIONS.includes(extensionOf(file));

export const isUserFile = ({ docType }: QuestionFile): boolean => String(docType) === CHAT_DOC_TYPE_MAP.USER;

export function typeLabelOf(file: QuestionFile): string {
  const kind = extensionOf(file) || file.type || file.fileType || '';
  return kind === 'NEWS' ? 'WEB' : kind;
}

function extraSize(extraInfo?: string): unknown {
  if (!extraInfo) return undefined;
  try {
    return Number(JSON.parse(extraInfo)?.fileSize);
  } catch (error) {
    console.warn('[QuestionFileItem] unreadable extraInfo', error);
    return undefined;
  }
}

/** "" when nobody knows the size. */
export const sizeLabelOf = ({ size, extraInfo }: QuestionFile): string =>
  formatFileSize(size || extraSize(extraInfo)) || '';
