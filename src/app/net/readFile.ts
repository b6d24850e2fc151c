import { rewritePelmoResourceUrl } from '~/app/base/records/dataHelpers';
import { recordOf } from '~/app/base/records/read';
import { decodeText } from '~/app/base/text/decodeText';
import { resolveProjectFileUrl, withFileAccessParams } from './projectFileUrl';
import { isOwnAddress } from './safeFileUrls';
import { sessionHeadersFor } from './sessionHeadersFor';
import { SESSION_ERROR_CODES, withSessionRetry } from './sessionRecovery';

interface ReadFileOptions {
  /** The conversation whose project holds the file. */
  contextId?: string;
  signal?: AbortSignal;
  /** What a failure's message begins with; the status follows. */
  failure?: string;
  /** For files that strangers read, too: nobody is told who asks. */
  isPublic?: boolean;
}

export class FileReadError extends Error {
  constructor(
    text: string,
    /** Of the reply, or the code by which the service refuses the session. */
    readonly status: number,
  ) {
    super(text + status);
    this.name = 'FileReadError';
  }
}

/** Longer replies are files. */
const MAX_REFUSAL_BYTES = 1000;

/** An expired session is told with status 200, by a record where the file should be. */
async function sessionRefusal(file: Blob): Promise<number | undefined> {
  if (file.size > MAX_REFUSAL_BYTES) return undefined;
  try {
    const code = Number(recordOf(JSON.parse(await file.text())).code);
    return SESSION_ERROR_CODES.includes(code) ? code : undefined;
  } catch {
    return undefined;
  }
}

/** Where a file is fetched. The signed addresses of other hosts would lose their meaning with one parameter more. */
export function fileAddress(address: string, contextId?: string): string {
  const file = resolveProjectFileUrl(address, contextId);
  return rewritePelmoResourceUrl(isOwnAddress(file) ? withFileAccessParams(file) : file);
}

/**
 * Reads a file that an answer, a source or a person names, wherever it lies. Only our own services are shown the
 * session, which is renewed once when it has expired. Rejects with a `FileReadError` for a reply without the file, else
 * with what the platform throws.
 */
export function readFile(
  address: string,
  { contextId, signal, failure = 'HTTP ', isPublic = false }: ReadFileOptions = {},
): Promise<Blob> {
  const url = fileAddress(address, contextId);
  const attempt = async () => {
    const reader: RequestInit = isPublic ? { credentials: 'omit' } : { headers: sessionHeadersFor(url) };
    const response = await fetch(url, { ...reader, signal });
    const { ok, status } = response;
    if (!ok) throw new FileReadError(failure, status);
    const file = await response.blob();
    const refusal = isOwnAddress(url) && (await sessionRefusal(file));
    if (refusal) throw new FileReadError(failure, refusal);
    return file;
  };
  return isPublic ? attempt() : withSessionRetry(attempt, { source: `readFile:${url}`, maxRetries: 1 });
}

/**
 * For files that a host fetches by itself, which would save a refusal under their name: renews the session where it has
 * expired, and rejects with a `FileReadError` where the file can't be had. Reads no more than the beginning.
 */
export async function checkFile(address: string): Promise<void> {
  const url = fileAddress(address);
  if (!isOwnAddress(url)) return;
  const attempt = async () => {
    const request = new AbortController();
    const response = await fetch(url, { headers: sessionHeadersFor(url), signal: request.signal });
    const { ok, status, headers } = response;
    const isLong = Number(headers.get('content-length')) > MAX_REFUSAL_BYTES;
    const refusal = ok ? !isLong && (await sessionRefusal(await response.blob())) : status;
    request.abort();
    if (refusal) throw new FileReadError('HTTP ', refusal);
  };
  try {
    await withSessionRetry(attempt, { source: `checkFile:${url}`, maxRetries: 1 });
  } catch (error) {
    // The host may still reach what the page can't.
    if (error instanceof FileReadError) throw error;
  }
}

export async function readTextFile(address: string, options?: ReadFileOptions): Promise<string> {
  const file = await readFile(address, options);
  return decodeText(await file.arrayBuffer());
}
