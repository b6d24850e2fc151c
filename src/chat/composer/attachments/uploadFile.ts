import { newStamp } from '~/app/base/records/newStamp';
import { MAX_FILE_BYTES } from '~/app/base/conversation/chatConstants';
import { STORAGE_PROVIDERS, sendBytes, type StorageProvider, webAddress } from './sendBytes';
import { sha256Hex } from './sha256Hex';
import {
  checkInterest,
  getStorageProvider,
  getUploadStatus,
  type PreparedUpload,
  prepareUpload,
  uploadCanceled,
  type UploadInterest,
} from './uploadApi';

const POLL_MS = 2000;
const MAX_POLLS = 150;

const FINISHED = ['completed', 'complete', 'finish', 'finished', 'done', 'success'];
const FAILED = ['error', 'failed'];
const UNDER_WAY = ['waiting', 'parsing', 'preparing', 'uploading', 'ready', 'init'];

interface UploadProgress {
  status: 'preparing' | 'uploading' | 'waiting';
  percent: number;
}

export interface UploadResult {
  fileId: string;
  url: string;
  backendUrl: string;
  provider: StorageProvider;
  resourceId: string;
  name: string;
  type: string;
  size: number;
}

interface UploadOptions extends UploadInterest {
  onProgress: (progress: UploadProgress) => void;
}

const isProvider = (name: string): name is StorageProvider =>
  (STORAGE_PROVIDERS as readonly string[]).includes(name);

function assertSize(file: File): void {
  if (!file.size) throw new Error('Empty file');
  if (file.size > MAX_FILE_BYTES) throw new Error('File exceeds 30 MB');
}

async function optionsFor(provider: StorageProvider, file: File): Promise<object> {
  if (provider === 'cos') return { contentSha256: await sha256Hex(await file.arrayBuffer()) };
  return provider === 'orvex' ? {} : { folderPath: 'stash' };
}

/** Unique among the uploads of the storage's folder, not secret. */
const newUploadId = () => `h5_${newStamp('_')}`;

const extensionOf = ({ name }: File) => (/\.([^.]*)$/.exec(name)?.[1] ?? '').toLowerCase();

type UsableUpload = PreparedUpload & { resourceId: string };

function assertPrepared(
  prepared: PreparedUpload | undefined,
  provider: StorageProvider,
): asserts prepared is UsableUpload {
  const hasTarget = prepared?.presignedUrl || prepared?.uploadUrl;
  if (!hasTarget || !prepared?.resourceId || prepared.status === 'error') {
    throw new Error('Upload preparation failed');
  }
  if ((prepared.provider || provider) !== provider) throw new Error('Unsupported prepared provider');
}

function pause(signal: AbortSignal): Promise<void> {
  return new Promise((resolve, reject) => {
    const cancel = () => {
      clearTimeout(timer);
      reject(uploadCanceled());
    };
    const timer = setTimeout(() => {
      signal.removeEventListener('abort', cancel);
      resolve();
    }, POLL_MS);
    signal.addEventListener('abort', cancel, { once: true });
  });
}

/** Asks until the service has read the file; a question can only refer to it then. */
async function awaitProcessing(
  request: Parameters<typeof getUploadStatus>[0],
  interest: UploadInterest,
): Promise<{ fileId: string; url: string; resourceId?: string }> {
  for (let poll = 1; ; poll += 1) {
    const { status, fileId, url = '', resourceId } = await getUploadStatus(request, interest);
    const state = String(status ?? '').toLowerCase();
    if (FINISHED.includes(state)) {
      // The proxy in front of this provider has no files of its own to which a path could lead.
      const isComplete = request.provider !== 'cos' || /^https?:\/\//i.test(url);
      if (typeof fileId === 'string' && fileId.trim() && url && isComplete && webAddress(url)) {
        return { fileId, url, resourceId };
      }
      throw new Error('Missing completed file identity');
    }
    if (FAILED.includes(state)) throw new Error('File processing failed');
    if (!UNDER_WAY.includes(state)) throw new Error('Invalid processing status');
    if (poll === MAX_POLLS) throw new Error('File processing timed out');
    await pause(interest.signal);
  }
}

/** Takes one file to the storage and waits until the service can use it. The texts of its failures are for logs. */
export async function uploadFile(file: File, options: UploadOptions): Promise<UploadResult> {
  const { signal, onProgress } = options;
  assertSize(file);
  checkInterest(options);
  onProgress({ status: 'preparing', percent: 0 });
  const provider = await getStorageProvider(options);
  if (!isProvider(provider)) throw new Error('Unsupported storage provider');
  const providerOptions = await optionsFor(provider, file);
  checkInterest(options);

  const isCos = provider === 'cos';
  const uploadId = newUploadId();
  const prepared = await prepareUpload(
    {
      provider,
      ...(!isCos && { fileId: uploadId }),
      metadata: { name: file.name, size: file.size, type: isCos ? extensionOf(file) : file.type },
      options: providerOptions,
    },
    options,
  );
  assertPrepared(prepared, provider);

  checkInterest(options);
  onProgress({ status: 'uploading', percent: 0 });
  await sendBytes(file, {
    provider,
    prepared,
    signal,
    onPercent: (percent) => !signal.aborted && onProgress({ status: 'uploading', percent }),
  });

  checkInterest(options);
  onProgress({ status: 'waiting', percent: 100 });
  const { resourceId, target } = prepared;
  const id = isCos ? resourceId : uploadId;
  const finished = await awaitProcessing(
    { provider, target, resourceId, options: { id, filename: file.name } },
    options,
  );
  return {
    fileId: finished.fileId,
    url: finished.url,
    backendUrl: finished.url,
    provider,
    resourceId: finished.resourceId || resourceId,
    name: file.name,
    type: file.type || 'application/octet-stream',
    size: file.size,
  };
}
