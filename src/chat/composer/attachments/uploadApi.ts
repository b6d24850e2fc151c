import { joinSignals } from '~/app/net/joinSignals';
import { request } from '~/app/net/requestLayer';
import { resolveSessionId } from '~/app/net/resolveSessionId';

const SERVICE = '/aggregation/api';
const TIME_LIMIT_MS = 30_000;

/** Whether somebody still waits for the file. */
export interface UploadInterest {
  signal: AbortSignal;
  /** Throws when the upload has lost its purpose. */
  assertActive: () => void;
}

export const uploadCanceled = () => new DOMException('Upload canceled', 'AbortError');

export function checkInterest({ signal, assertActive }: UploadInterest): void {
  if (signal.aborted) throw uploadCanceled();
  assertActive();
}

export function serviceHeaders(): Record<string, string> {
  const sessionId = resolveSessionId();
  return {
    'zolt.sessionid': sessionId,
    zoltsessionid: sessionId,
    agentsessionid: sessionId,
    terminaltype: '10048',
  };
}

interface Reply {
  success?: boolean;
  status?: string;
  data?: unknown;
}

/** Neither the page's own abort nor a renewed session may touch the call: its upload decides for itself. */
async function callService(path: string, interest: UploadInterest, params?: object): Promise<Reply> {
  checkInterest(interest);
  const limit = new AbortController();
  const timer = setTimeout(() => limit.abort(), TIME_LIMIT_MS);
  const { signal, release } = joinSignals([interest.signal, limit.signal]);
  try {
    const reply = await request<Reply>({
      url: SERVICE + path,
      method: params ? 'POST' : 'GET',
      params,
      headers: { Accept: 'application/json', ...serviceHeaders() },
      signal,
      useGlobalController: false,
      swallowHttpError: false,
      retryOnSessionError: false,
    });
    checkInterest(interest);
    if (!reply || reply.success === false || reply.status === 'error') {
      throw new Error('Upload request failed');
    }
    return reply;
  } catch (error) {
    throw limit.signal.aborted ? new Error('Upload request timed out') : error;
  } finally {
    clearTimeout(timer);
    release();
  }
}

/** Some deployments wrap their answers, others don't. */
const unwrapped = <T extends object>(reply: Reply) => Object(reply.data ?? reply) as Partial<T>;

/** The provider that new files go to, in lower case; "" when the service names none. */
export async function getStorageProvider(interest: UploadInterest): Promise<string> {
  const reply = await callService('/config', interest);
  const { defaultStorageProvider } = unwrapped<{ defaultStorageProvider: string }>(reply);
  return String(defaultStorageProvider ?? '').toLowerCase();
}

interface UploadRequest {
  provider: string;
  fileId?: string;
  metadata: { name: string; size: number; type: string };
  options: object;
}

/** Where one file's bytes go. */
export interface PreparedUpload {
  provider?: string;
  presignedUrl?: string;
  uploadUrl?: string;
  resourceId?: string;
  target?: unknown;
  status?: string;
  headers?: Record<string, string>;
  params?: { headers?: Record<string, string> };
}

export async function prepareUpload(
  file: UploadRequest,
  interest: UploadInterest,
): Promise<PreparedUpload | undefined> {
  const reply: Reply & { files?: unknown } = await callService('/upload', interest, { files: [file] });
  const data = Object(reply.data) as { files?: unknown; list?: unknown };
  const lists = [reply.files, reply.data, data.files, data.list].filter(Array.isArray);
  return lists.find(({ length }) => length > 0)?.[0] as PreparedUpload | undefined;
}

interface UploadStatusRequest {
  provider: string;
  target: unknown;
  resourceId: string;
  options: { id: string; filename: string };
}

interface UploadStatus {
  status: string;
  fileId: string;
  url: string;
  resourceId: string;
}

/** How far the service is with taking the file in. */
export const getUploadStatus = async (
  file: UploadStatusRequest,
  interest: UploadInterest,
): Promise<Partial<UploadStatus>> =>
  unwrapped<UploadStatus>(await callService('/files/upload-status', interest, file));
