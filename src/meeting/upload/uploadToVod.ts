import { recordOf } from '~/app/base/records/read';
import { asText } from '../records/rowValues';
import { MeetingVodError, uploadCancelled } from './MeetingVodError';

interface TransferOptions {
  signal?: AbortSignal;
  onProgress?: (fraction: number) => void;
}

const PHASE = { phase: 'uploading' } as const;

/** Rejects as soon as the caller has had enough. The rest of its promise never comes. */
function whenAborted(signal: AbortSignal | undefined, act: () => void) {
  let stop = () => {};
  const aborted = new Promise<never>((_resolve, reject) => {
    stop = () => {
      act();
      reject(uploadCancelled('uploading'));
    };
  });
  signal?.addEventListener('abort', stop, { once: true });
  return { aborted, release: () => signal?.removeEventListener('abort', stop) };
}

/** Sends a file to the storage for recordings and gives its number there. The code for that loads with the first one. */
export async function uploadToVod(
  file: File,
  signature: string,
  { signal, onProgress }: TransferOptions,
): Promise<string> {
  if (signal?.aborted) throw uploadCancelled('uploading');
  let cancel = () => {};
  const { aborted, release } = whenAborted(signal, () => cancel());
  const transfer = async () => {
    const { startVodUpload } = await import('./vod/startVodUpload');
    if (signal?.aborted) throw uploadCancelled('uploading');
    const uploader = startVodUpload({ getSignature: async () => signature, mediaFile: file });
    cancel = () => uploader.cancel();
    uploader.on('media_progress', ({ percent }) => {
      if (percent !== undefined && !signal?.aborted) {
        onProgress?.(Math.min(1, Math.max(0, Number(percent) || 0)));
      }
    });
    return uploader.done;
  };
  try {
    const fileId = asText(recordOf(await Promise.race([transfer(), aborted])).fileId).trim();
    if (!fileId) throw new MeetingVodError('VOD 上传未返回文件 ID', PHASE);
    return fileId;
  } catch (cause) {
    if (cause instanceof MeetingVodError) throw cause;
    throw new MeetingVodError(asText(Object(cause).message) || 'VOD 直传失败', { ...PHASE, cause });
  } finally {
    release();
  }
}
