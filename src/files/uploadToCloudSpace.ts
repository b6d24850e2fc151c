import { newId } from '~/app/base/records/dataHelpers';
import { type Fields, recordOf, textOf } from '~/app/base/records/read';
import { getCloudFileUserInfo, saveUploadedCloudFile, uploadCloudFile } from '~/market/data/api/cloudFileApi';

interface Reply {
  status: string;
  errorMessage?: string;
  data?: unknown;
}

/** Fails with the service's own words, or with none. */
async function dataOf(call: Promise<Reply>): Promise<unknown> {
  const reply = await call.catch((failure: unknown): Reply => {
    const response = recordOf(recordOf(failure).response);
    return { status: '', errorMessage: textOf(response.errorMessage) };
  });
  if (reply.status !== '0') throw new Error(reply.errorMessage);
  return reply.data;
}

/** Puts a file into the user's own space, and resolves with what the service says of it there. */
export async function uploadToCloudSpace(file: File): Promise<Fields> {
  const folderId = textOf(recordOf(await dataOf(getCloudFileUserInfo())).rootNodeId);
  const upload = uploadCloudFile({ parentFolderId: folderId, guid: newId(), upFile: file });
  const fileId = textOf(await dataOf(upload));
  const place = { folderPath: 'root', folderId };
  return recordOf(await dataOf(saveUploadedCloudFile({ parentFolderNodeInfo: place, fileId })));
}
