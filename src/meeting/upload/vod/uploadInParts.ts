import { AwsV4Signer } from 'aws4fetch';
import { isNetworkFailure } from '~/app/net/isNetworkFailure';
import { sendWithProgress } from '~/app/net/sendWithProgress';

export interface StorageCredentials {
  accessKeyId: string;
  secretAccessKey: string;
  sessionToken: string;
  /** How far the storage's clock is ahead of this device's: it refuses signatures of another time. */
  clockSkewMs: number;
}

export interface StorageProgress {
  loaded: number;
  total: number;
  /** Bytes in a second. */
  speed: number;
  /** From 0 to 1. */
  percent: number;
}

export interface PartsOptions {
  /** Absolute, of the file in the storage. */
  address: string;
  region: string;
  getCredentials: () => Promise<StorageCredentials>;
  signal: AbortSignal;
  onProgress: (progress: StorageProgress) => void;
  chunkSize: number;
  /** Files up to this many bytes go as they are. */
  wholeSize: number;
  progressPauseMs: number;
  /** How many parts are on their way at once. */
  parallel: number;
  /** Of each request. */
  retries: number;
  /** Changes the address that a signed request goes to, and names what it has to tell there. */
  reroute?: (address: URL) => Record<string, string>;
}

interface StorageRequest {
  method: string;
  query: Record<string, string>;
  body?: Blob;
  signal?: AbortSignal;
  credentials: StorageCredentials;
  onPercent?: (percent: number) => void;
}

/** Some web views say that there is no line where there is one. */
const OFFLINE_PAUSE_MS = 60_000;
const nothing = () => undefined;

async function sendToStorage(
  { address, region, reroute }: PartsOptions,
  {
    method,
    query,
    credentials,
    body = new Blob(),
    signal = new AbortController().signal,
    ...rest
  }: StorageRequest,
) {
  const url = new URL(address);
  for (const [name, value] of Object.entries(query)) url.searchParams.set(name, value);
  const { clockSkewMs, ...keys } = credentials;
  const datetime = new Date(Date.now() + clockSkewMs).toISOString().replace(/[:-]|\.\d{3}/g, '');
  const signer = new AwsV4Signer({
    method,
    url: url.href,
    service: 's3',
    region,
    datetime,
    ...keys,
  });
  const { headers } = await signer.sign();
  const forwarded = reroute?.(url) ?? {};
  const answer = await sendWithProgress({
    url: url.href,
    method,
    headers: { ...Object.fromEntries(headers as Headers), ...forwarded },
    body,
    signal,
    onPercent: rest.onPercent ?? nothing,
  });
  // A storage may notice only while it answers that it has failed.
  if (answer.status >= 300 || answer.text.includes('<Error>')) {
    const code = /<Code>([^<]+)<\/Code>/.exec(answer.text)?.[1];
    throw Object.assign(new Error(code ?? `HTTP_${answer.status}`), { status: answer.status });
  }
  return answer;
}

/** `signal.throwIfAborted` is too new for old web views. */
function assertWanted(signal: AbortSignal): void {
  if (signal.aborted) throw new DOMException('Upload canceled', 'AbortError');
}

/** Over early when the line comes back, or the upload is cancelled. */
const pause = (milliseconds: number, signal: AbortSignal) =>
  new Promise<void>((resolve) => {
    const end = () => {
      clearTimeout(timer);
      window.removeEventListener('online', end);
      signal.removeEventListener('abort', end);
      resolve();
    };
    const timer = setTimeout(end, milliseconds);
    window.addEventListener('online', end);
    signal.addEventListener('abort', end);
  });

/** Every request gets some tries: one that fails for good costs all that has come. */
async function persist<T>(
  { retries, getCredentials }: PartsOptions,
  signal: AbortSignal,
  send: (credentials: StorageCredentials) => Promise<T>,
): Promise<T> {
  for (let attempt = 0; ; attempt += 1) {
    try {
      const credentials = await getCredentials();
      assertWanted(signal);
      return await send(credentials);
    } catch (error) {
      if (signal.aborted || attempt >= retries) throw error;
      // Without a line the tries would soon be used up.
      const isOffline = navigator.onLine === false;
      // Five pauses last a minute together, after a refusal a quarter of it.
      const growth = isNetworkFailure(error) || Object(error).status >= 500 ? 3 : 2;
      await pause(isOffline ? OFFLINE_PAUSE_MS : 500 * growth ** attempt, signal);
    }
  }
}

/** Without an upload that has begun the file is its only part. */
async function sendAllParts(
  file: File,
  uploadId: string | undefined,
  options: PartsOptions,
): Promise<string[]> {
  const { parallel, onProgress, progressPauseMs } = options;
  const chunkSize = uploadId === undefined ? Math.max(1, file.size) : options.chunkSize;
  const count = Math.max(1, Math.ceil(file.size / chunkSize));
  const loaded = Array.from({ length: count }, () => 0);
  const tags: string[] = [];
  const begin = Date.now();
  // When one part fails for good the others needn't go on.
  const parts = new AbortController();
  const stop = () => parts.abort();
  options.signal.addEventListener('abort', stop);
  if (options.signal.aborted) stop();

  let reportedAt = 0;
  const report = () => {
    const sum = loaded.reduce((total, bytes) => total + bytes, 0);
    if (sum < file.size && Date.now() - reportedAt < progressPauseMs) return;
    reportedAt = Date.now();
    const seconds = Math.max(1, Date.now() - begin) / 1000;
    onProgress({ loaded: sum, total: file.size, speed: sum / seconds, percent: sum / (file.size || 1) });
  };
  let next = 0;
  const work = async () => {
    while (next < count) {
      const index = next;
      next += 1;
      const body = file.slice(index * chunkSize, (index + 1) * chunkSize);
      tags[index] = await persist(options, parts.signal, async (credentials) => {
        const answer = await sendToStorage(options, {
          method: 'PUT',
          query: uploadId === undefined ? {} : { partNumber: String(index + 1), uploadId },
          body,
          credentials,
          signal: parts.signal,
          onPercent: (percent) => {
            loaded[index] = (body.size * percent) / 100;
            report();
          },
        });
        const etag = answer.header('ETag');
        if (!etag) throw new Error('Storage names no ETag');
        return etag;
      });
      loaded[index] = body.size;
      report();
    }
  };
  try {
    await Promise.all(Array.from({ length: Math.min(parallel, count) }, work));
    return tags;
  } catch (error) {
    parts.abort();
    throw error;
  } finally {
    options.signal.removeEventListener('abort', stop);
  }
}

const completion = (tags: string[]) =>
  new Blob([
    '<CompleteMultipartUpload>',
    ...tags.map(
      (tag, index) =>
        `<Part><PartNumber>${index + 1}</PartNumber><ETag>${tag.replace(/"/g, '&quot;')}</ETag></Part>`,
    ),
    '</CompleteMultipartUpload>',
  ]);

/**
 * Puts a file into an object storage, slice by slice: it may be larger than the memory. After a failure or a cancel the
 * storage is told to forget what has come.
 */
export async function uploadInParts(file: File, options: PartsOptions): Promise<void> {
  const { signal, getCredentials, wholeSize } = options;
  if (file.size <= wholeSize) return void (await sendAllParts(file, undefined, options));
  // This one goes on after a cancel: without its answer nobody could tell the storage what to forget.
  const begun = await persist(options, signal, (credentials) =>
    sendToStorage(options, { method: 'POST', query: { uploads: '' }, credentials }),
  );
  const uploadId = /<UploadId>([^<]+)<\/UploadId>/.exec(begun.text)?.[1];
  if (!uploadId) throw new Error('Storage names no upload');
  try {
    const tags = await sendAllParts(file, uploadId, options);
    await persist(options, signal, (credentials) =>
      sendToStorage(options, { method: 'POST', query: { uploadId }, body: completion(tags), credentials }),
    );
  } catch (error) {
    await getCredentials()
      .then((credentials) => sendToStorage(options, { method: 'DELETE', query: { uploadId }, credentials }))
      .catch(nothing);
    throw error;
  }
}
