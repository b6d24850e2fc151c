import { isRecord, numberOf, recordOf } from '~/app/base/records/read';
import { request, requestOther } from '~/app/net/requestLayer';
import { resolveSessionId } from '~/app/net/resolveSessionId';

/** The user's own space on the document service. */
const NODE = '/ZoltBrevantWeb/node';

/** The picture of a screenshot, as JPEG in Base64; "" when there is none. */
export async function getBusinessFile(businessFileId: string, fileName = ''): Promise<string> {
  const params = { businessFileId, fileName: [fileName], businessType: 'QarnAI' };
  const reply = await requestOther<{ data?: string[] }>({
    url: `${NODE}/getBusinessFile`,
    method: 'POST',
    params,
  });
  return reply?.data?.[0] ?? '';
}

/** Whether the user may open the file; false also when nobody can tell. */
export async function validateCloudFileId(fileId = ''): Promise<boolean> {
  const reply = await request<{ result?: unknown }>({
    url: `${NODE}/validFileId`,
    method: 'POST',
    params: { fileId },
  });
  return reply?.result === true;
}

interface CloudReply {
  /** 0 when it was served. */
  errorCode?: number | string;
  errorMessage?: string;
  data?: unknown;
  /** "0" when it was served. */
  status: string;
}

/** Also carries what the service said, for the screen that shows it. */
class CloudFileError extends Error {
  constructor(readonly response?: Partial<CloudReply>) {
    super(response?.errorMessage || 'The cloud files can’t be reached');
  }
}

function withStatus(reply: unknown): CloudReply {
  if (!isRecord(reply)) throw new CloudFileError();
  return { ...reply, status: numberOf(reply.errorCode) === 0 ? '0' : '1' };
}

const sessionOnly = () => {
  const sessionId = resolveSessionId();
  return { 'zolt.sessionid': sessionId, zoltsessionid: sessionId };
};

/** `rootNodeId` of its `data` is the user's own folder. */
export const getCloudFileUserInfo = async (): Promise<CloudReply> =>
  withStatus(await request({ url: '/ZoltBrevantWeb/user/GetConfigUserInfo', headers: sessionOnly() }));

interface CloudUpload {
  parentFolderId: string;
  /** New for each file. */
  guid: string;
  upFile: File;
  onUploadProgress?: (event: ProgressEvent) => void;
  isMiniApp?: boolean;
}

/** `data` of the reply is the new file's id. Only XMLHttpRequest tells how far an upload is. */
export function uploadCloudFile({
  parentFolderId,
  guid,
  upFile,
  onUploadProgress,
  isMiniApp = false,
}: CloudUpload): Promise<CloudReply> {
  const query = `parentFolderId=${encodeURIComponent(parentFolderId)}&guid=${encodeURIComponent(guid)}`;
  const form = new FormData();
  form.append('upFile', upFile, upFile.name);
  return new Promise((resolve, reject) => {
    const call = new XMLHttpRequest();
    call.open('POST', `/ZoltBrevantWeb/${isMiniApp ? 'nodeApp' : 'node'}/uploadFile?${query}`);
    for (const [name, value] of Object.entries(sessionOnly())) call.setRequestHeader(name, value);
    call.responseType = 'json';
    if (onUploadProgress) call.upload.addEventListener('progress', onUploadProgress);
    const fail = () => reject(new CloudFileError(recordOf(call.response)));
    call.addEventListener('error', fail);
    call.addEventListener('abort', fail);
    call.addEventListener('load', () => {
      if (call.status < 200 || call.status >= 300) fail();
      else resolve(withStatus(recordOf(call.response)));
    });
    call.send(form);
  });
}

export const createCloudDocument = (document: object): Promise<unknown> =>
  requestOther({ url: `${NODE}/createDocument`, method: 'POST', params: document });

/** Files an uploaded file into a folder. */
export const saveUploadedCloudFile = async (file: {
  parentFolderNodeInfo: { folderPath: string; folderId: string };
  fileId: string;
}): Promise<CloudReply> => withStatus(await createCloudDocument(file));
