import { toDocRecord } from '~/app/base/records/toDocRecord';
import { PRODUCT_ORIGIN } from '~/app/base/settings';
import { uploadedFilePath } from '~/app/net/uploadedFilePath';
import type { AttachmentRecord, AttachmentTask } from '~/chat/engine/conversation/ChatAttachment';

export type PickerKind = 'document' | 'image' | 'camera';

/** What the host reports of one file, each time its upload gets on; hosts differ in what they leave out. */
interface NativeUploadItem {
  localTaskId?: string | number;
  /** 0 under way, 1 uploaded, -1 failed; a number or its text. */
  fileStatus?: number | string;
  fileName?: string;
  name?: string;
  fileSize?: number | string;
  fileType?: string;
  fileId?: string;
  /** The name it is stored under. */
  uploadedFileName?: string;
  message?: string;
}

const isItem = (value: unknown): value is NativeUploadItem => typeof value === 'object' && value !== null;

export function parseUploadFilesPayload(payload: unknown): NativeUploadItem[] {
  try {
    const value: unknown = typeof payload === 'string' ? JSON.parse(payload || '[]') : payload;
    return (Array.isArray(value) ? value : [value]).filter(isItem);
  } catch (error) {
    console.error('parse uploadFiles payload failed', error);
    return [];
  }
}

/** Where an uploaded file can be read; "" when name or id is missing. */
const cloudFileStreamUrl = (name: string, fileId: string): string =>
  name && fileId ? PRODUCT_ORIGIN + uploadedFilePath(name, fileId) : '';

const NAMELESS: Record<PickerKind, (time: number) => string> = {
  camera: (time) => `camera-${time}.jpg`,
  image: (time) => `image-${time}.jpg`,
  document: (time) => `file-${time}`,
};

/** A file in the words of the attachment list; `known` is what earlier reports told of it. */
function toNativeFileRecord(
  report: NativeUploadItem,
  kind: PickerKind,
  known: AttachmentRecord,
): AttachmentRecord {
  const name = report.fileName || known.fileName || known.name || report.name || NAMELESS[kind](Date.now());
  const written = /\.([a-z0-9]+)$/i.exec(name)?.[1];
  const extension = (written || report.fileType || known.fileExt || known.fileType || '').toLowerCase();
  return {
    name,
    fileName: name,
    size: Number(report.fileSize || known.size || 0),
    fileId: report.fileId || known.fileId || '',
    fileLink: '',
    fileExt: extension,
    fileExtension: extension && `.${extension}`,
    fileSource: 'Zolt.Brevant.Web',
    sourceCategory: 'UPLOAD',
    errorMessage: report.message || '',
  };
}

/** The attachment as a report leaves it. */
export function toNativeAttachment(
  report: NativeUploadItem,
  kind: PickerKind,
  known: AttachmentRecord = {},
): AttachmentTask {
  const record = toNativeFileRecord(report, kind, known);
  const status = Number(report.fileStatus);
  const entry = {
    localTaskId: String(report.localTaskId ?? ''),
    loading: status === 0,
    error: false,
    fulfilled: false,
    onlyImage: false,
  };
  if (status === 0) return { ...entry, file: record };
  if (status === 1 && report.fileId) {
    const fileLink = cloudFileStreamUrl(report.uploadedFileName || record.name!, report.fileId);
    const file = { ...record, fileLink };
    return { ...entry, fulfilled: true, file: { ...file, ...toDocRecord(file) } };
  }
  if (status !== 1 && status !== -1) console.warn('unknown native upload status', report.fileStatus);
  return { ...entry, error: true, onlyImage: true, file: record };
}
