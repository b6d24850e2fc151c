import { toDocRecord } from '~/app/base/records/toDocRecord';
import type { AttachmentRecord } from '~/chat/engine/conversation/ChatAttachment';
import type { UploadResult } from './uploadFile';

/** What a question says of a file that was just uploaded. */
export function uploadedAttachment(result: UploadResult): AttachmentRecord {
  const extension = (/\.([^.]*)$/.exec(result.name)?.[1] ?? '').toLowerCase();
  const record = {
    ...result,
    fileName: result.name,
    fileLink: result.url,
    fileExt: extension,
    fileExtension: extension && `.${extension}`,
    sourceCategory: 'UPLOAD',
    fileSource: 'Zolt.Brevant.Web',
    uploadTransport: 'aggregation',
  };
  return { ...record, ...toDocRecord(record) };
}
