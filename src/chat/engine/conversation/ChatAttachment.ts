/** A file of a question: while it uploads, and with what the services told about it afterwards. */
export interface AttachmentRecord {
  fileId?: string;
  name?: string;
  fileName?: string;
  size?: number;
  /** Media type. */
  type?: string;
  fileType?: string;
  fileExt?: string;
  fileExtension?: string;
  url?: string;
  fileLink?: string;
  backendUrl?: string;
  provider?: string;
  resourceId?: string;
  fileSource?: string;
  sourceCategory?: string;
  /** "cloud-library" marks a file of the cloud library. */
  attachmentSource?: string;
  /** "aggregation": uploaded through the API gateway. */
  uploadTransport?: string;
  /** "zolt-files": a file of the cloud-file service. */
  messageTransport?: string;
  docType?: string | number;
  docId?: string;
  docName?: string;
  docSource?: string;
  title?: string;
  publishDate?: string;
  redirectType?: string;
  /** JSON text that may hold the size. */
  extraInfo?: string;
  errorMessage?: string;
  msg?: string;
}

type AttachmentStatus = 'preparing' | 'uploading' | 'waiting' | 'finish' | 'error';

/** A file with the progress of its upload. */
export interface AttachmentTask {
  localTaskId?: string;
  /** Of the creative that is being remade: it shows in place of a sign for its kind. */
  pageUrl?: string;
  file?: AttachmentRecord;
  loading?: boolean;
  error?: boolean;
  fulfilled?: boolean;
  onlyImage?: boolean;
  status?: AttachmentStatus;
  percent?: number;
}

/** Lists hold both forms side by side: `attachmentRecord` gives the record of either. */
export type ChatAttachment = AttachmentTask | AttachmentRecord;

/** What travels with a question to name a file. */
export interface QuestionFileRef {
  fileId: string;
  /** "1" the user's own file, "0" a document of the library. */
  fileSrc: string;
  fileType: string;
  /** "1" attached to this question, "0" taken over from an earlier one. */
  fileRecall: string;
  fileName: string;
}

/** The composer's attachments for the next question. */
export interface ChatDoc {
  /** False once a question took them along. */
  init?: boolean;
  type?: string;
  file: AttachmentRecord | null;
  files?: ChatAttachment[];
  loading: boolean;
  error: boolean;
  fulfilled?: boolean;
  onlyImage?: boolean;
  isUpDataing?: boolean;
  /** Asks for the upload of `upDataFile`, beside `isUpDataing`. */
  isImageFlag?: boolean;
  upDataFile?: File;
  orvexFileSource?: number | string;
  fileContentType?: string;
}

export function attachmentRecord(entry: ChatAttachment): AttachmentRecord {
  return ('file' in entry && entry.file) || (entry as AttachmentRecord);
}
