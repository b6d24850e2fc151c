import { recordOf } from '~/app/base/records/read';
import { meetingServicePaths } from '../data/service/meetingServicePaths';

import { isRecordingFile } from './isRecordingFile';
import { MeetingVodError, uploadCancelled } from './MeetingVodError';
import { postMeetingVod } from './postMeetingVod';
import { uploadToVod } from './uploadToVod';

export interface RecordingUploadOptions {
  file?: File;
  language?: string;
  signal?: AbortSignal;
  onPhase?: (phase: 'preparing' | 'uploading' | 'notifying') => void;
  /** From 0 to 1, while the file is on its way. */
  onProgress?: (fraction: number) => void;
}

export interface MeetingUploadResult {
  accepted: true;
  source: string;
  amtgId: unknown;
  fileId: string;
  outsideFileId: string;
}

const textIn = (value: unknown): string => (typeof value === 'string' ? value.trim() : '');

/**
 * Makes a meeting of a recording: the service allows the upload, the file goes to its storage, and the service is told
 * that it is there. Rejects with a `MeetingVodError`.
 */
export async function uploadRecording({
  file,
  language = 'zh-CN',
  signal,
  onPhase,
  onProgress,
}: RecordingUploadOptions = {}): Promise<MeetingUploadResult> {
  if (!file || !isRecordingFile(file)) {
    throw new MeetingVodError('请选择音频或视频文件', { phase: 'selection' });
  }
  if (typeof BigInt === 'undefined') {
    const code = 'VOD_UNSUPPORTED_WEBVIEW';
    throw new MeetingVodError('暂时无法上传录音，请稍后重试。', { phase: 'selection', code });
  }
  if (signal?.aborted) throw uploadCancelled('preparing');

  onPhase?.('preparing');
  const { vodPrepare, vodNotify } = meetingServicePaths;
  const wanted = { fileName: file.name, fileSize: file.size };
  const prepared = recordOf(
    await postMeetingVod(vodPrepare, wanted, { language, signal, phase: 'preparing' }),
  );
  const [signature, outsideFileId] = [textIn(prepared.signature), textIn(prepared.outsideFileId)];
  if (!signature || !outsideFileId) throw new MeetingVodError('录音上传凭证不完整', { phase: 'preparing' });

  onPhase?.('uploading');
  const fileId = await uploadToVod(file, signature, { signal, onProgress });
  if (signal?.aborted) throw uploadCancelled('uploading');

  onPhase?.('notifying');
  const taken = await postMeetingVod(
    vodNotify,
    { fileId, outsideFileId },
    { language, signal, phase: 'notifying' },
  );
  const { amtgId = null } = recordOf(taken);
  return { accepted: true, source: '录音上传', amtgId, fileId, outsideFileId };
}
