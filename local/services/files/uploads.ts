import { createHash, randomUUID } from 'node:crypto';
import { projectFile } from '../../agent/files/projectFile';
import { readText } from '../../agent/files/readText';
import type { AttachedFile } from '../../agent/Question';
import { Reply, signedIn, type Call, type Service } from '../../service';
import type { User } from '../../world';
import { libraryFile } from './cloudFiles';

const PROVIDERS = ['orvex', 'cos', 'azure', 'minio'] as const;
type Provider = (typeof PROVIDERS)[number];

/** A stored file is looked through before a question may refer to it. */
const WAITING_MS = 500;
const PARSING_MS = 1500;

interface StoredFile {
  fileId: string;
  userId: string;
  provider: Provider;
  name: string;
  size: number;
  type: string;
  /** What the status request must name: the caller's own id or, with "cos", the resource's. */
  uploadId: string;
  contentSha256?: string;
  /** Opens the storage address to whoever holds it, and to nobody else. */
  signature: string;
  bytes?: Buffer;
  receivedAt: number;
}

/** By the id of the resource. */
const files = new Map<string, StoredFile>();
let provider: Provider = 'orvex';

/** Where bytes go: the house's storage stands behind the gateway, the others are sites of their own. */
function storageAddress({ headers }: Call, resourceId: string, { provider: chosen, signature }: StoredFile) {
  const path = `/${chosen === 'orvex' ? 'aggregation/api/orvex' : `storage/${chosen}`}/${resourceId}`;
  const query = `?signature=${signature}`;
  if (chosen === 'orvex') return `http://${headers.host}${path}${query}`;
  // A page reaches this one only through its own origin, which passes it on.
  if (chosen === 'cos') return `https://cos.storage.example${path}${query}`;
  return `http://127.0.0.1:${headers.host?.split(':')[1]}${path}${query}`;
}

interface UploadRequest {
  provider?: Provider;
  fileId?: string;
  metadata?: { name?: string; size?: number; type?: string };
  options?: { contentSha256?: string };
}

function prepare(call: Call, user: User, request: UploadRequest) {
  const { name, size, type = '' } = request.metadata ?? {};
  const isCos = request.provider === 'cos';
  const hasId = isCos ? /^[\da-f]{64}$/.test(request.options?.contentSha256 ?? '') : !!request.fileId;
  if (request.provider !== provider || !name || !size || !hasId) {
    return { status: 'error', message: 'provider, metadata and an id or a digest are needed' };
  }
  const resourceId = randomUUID();
  const file: StoredFile = {
    fileId: `file-${randomUUID()}`,
    userId: user.userid,
    provider,
    name,
    size,
    type,
    uploadId: isCos ? resourceId : request.fileId!,
    contentSha256: request.options?.contentSha256,
    signature: randomUUID(),
    receivedAt: 0,
  };
  files.set(resourceId, file);
  return {
    provider,
    resourceId,
    target: { bucket: 'chat', key: resourceId },
    status: 'ready',
    [isCos ? 'uploadUrl' : 'presignedUrl']: storageAddress(call, resourceId, file),
    ...(isCos && { headers: { 'x-cos-content-sha256': file.contentSha256 } }),
  };
}

/** What each provider insists on; a real one refuses the rest, too. */
function refusal({ method, headers, bytes, query, user }: Call, file: StoredFile): string | undefined {
  const isPut = file.provider === 'azure' || file.provider === 'minio';
  if (query.get('signature') !== file.signature) return 'The signature is wrong.';
  if (method !== (isPut ? 'PUT' : 'POST')) return `${file.provider} takes no ${method}.`;
  if (bytes.length !== file.size) return `${bytes.length} bytes came, ${file.size} were announced.`;
  if (file.provider === 'orvex' && user?.userid !== file.userId) return 'The session is missing.';
  if (file.provider === 'azure' && headers['x-ms-blob-type'] !== 'BlockBlob') return 'No blob type.';
  const digest = file.provider === 'cos' && createHash('sha256').update(bytes).digest('hex');
  if (digest && (digest !== file.contentSha256 || digest !== headers['x-cos-content-sha256'])) {
    return 'The content is not what was announced.';
  }
  return undefined;
}

const openToOtherSites = {
  'access-control-allow-origin': '*',
  'access-control-allow-methods': 'PUT',
  // The session's headers are not among them: a page that sends them fails here.
  'access-control-allow-headers': 'content-type, x-ms-blob-type',
};

function store(call: Call) {
  const file = files.get(call.params.id);
  const message = file ? refusal(call, file) : 'Nothing was prepared here.';
  if (!file || message) return new Reply(403, { message }, openToOtherSites);
  Object.assign(file, { bytes: call.bytes, receivedAt: Date.now() });
  return new Reply(200, undefined, openToOtherSites);
}

function processingStatus({ headers, body }: Call, user: User) {
  const { resourceId = '', options } = Object(body) as { resourceId?: string; options?: { id?: string } };
  const file = files.get(resourceId);
  if (!file || file.userId !== user.userid || file.uploadId !== options?.id) return { status: 'error' };
  const age = Date.now() - file.receivedAt;
  if (!file.bytes) return { data: { status: 'init' } };
  if (age < WAITING_MS) return { data: { status: 'waiting' } };
  if (age < PARSING_MS) return { data: { status: 'parsing' } };
  const url = `http://${headers.host}/ZoltBrevantWeb/node/getFileStream/${encodeURIComponent(file.name)}?fileId=${file.fileId}`;
  return { data: { status: 'finish', fileId: file.fileId, url, resourceId } };
}

/** Files that the phone picked never came here: a document of the local world stands for them. */
function documentOfPhone(fileId: string, name: string) {
  if (!fileId.startsWith('local-file-')) return undefined;
  const isPicture = /\.(png|jpe?g)$/i.test(name);
  return projectFile(`zh/600519.SH/${isPicture ? 'picture/file.png' : 'report/file.pdf'}`, '');
}

function readFile(fileId: string, name: string, { userid }: User) {
  const stored = [...files.values()].find((file) => file.fileId === fileId && file.userId === userid);
  return stored
    ? { type: stored.type || 'application/octet-stream', body: stored.bytes }
    : documentOfPhone(fileId, name);
}

/** What the agent reads of a file that came along with a question. */
export async function readAttachment({ fileId, name }: AttachedFile, user: User): Promise<string> {
  const content = (readFile(fileId, name, user) ?? libraryFile(fileId, user))?.body;
  try {
    return (content && (await readText(name, Buffer.from(content as Buffer)))) || '';
  } catch {
    return '';
  }
}

function stream({ params, query }: Call, user: User) {
  const file = readFile(query.get('fileId') ?? '', params.name, user);
  return file ? new Reply(200, file.body, { 'content-type': file.type }) : new Reply(404);
}

/** Files of questions: where they go, what becomes of them, and the way back to their content. */
export const service: Service = {
  routes: {
    'GET /api/config': signedIn(() => ({ data: { defaultStorageProvider: provider.toUpperCase() } })),
    'POST /api/upload': signedIn((call, user) => {
      const requests = (Object(call.body) as { files?: UploadRequest[] }).files ?? [];
      return { files: requests.map((request) => prepare(call, user, request)) };
    }),
    'POST /api/files/upload-status': signedIn(processingStatus),
    'POST /api/orvex/:id': store,
    'POST /storage/cos/:id': store,
    'PUT /storage/azure/:id': store,
    'PUT /storage/minio/:id': store,
    'OPTIONS /storage/azure/:id': () => new Reply(204, undefined, openToOtherSites),
    'OPTIONS /storage/minio/:id': () => new Reply(204, undefined, openToOtherSites),
    'GET /ZoltBrevantWeb/node/getFileStream/:name': signedIn(stream),
    'POST /ZoltBrevantWeb/node/validFileId': signedIn(({ body }, user) => ({
      result: !!readFile(String(Object(body).fileId), '', user),
    })),
    /** {"provider": "cos"}: where the next files go. */
    'POST /local/uploads': ({ body }) => {
      const chosen = PROVIDERS.find((name) => name === Object(body).provider);
      if (!chosen) return new Reply(400, { message: `provider is one of ${PROVIDERS.join(', ')}` });
      provider = chosen;
      return { provider };
    },
  },
  reset() {
    files.clear();
    provider = 'orvex';
  },
};
