import { createViewStore, type ViewStore } from '~/app/base/createViewStore';
import { newId } from '~/app/base/records/dataHelpers';
import { type Fields, recordOf, textOf } from '~/app/base/records/read';
import { translate } from '~/i18n/translate';
import { getCloudFileUserInfo, saveUploadedCloudFile, uploadCloudFile } from '~/market/data/api/cloudFileApi';
import { showToast } from '~/ui/showToast';
import { waitWithToast } from '~/ui/waitWithToast';
import { settleRequest } from './trackedRequest';

interface CloudUploadOptions {
  showSuccessToast?: boolean;
  /** Says that the file is on its way for as long as it is. */
  showUploadingToast?: boolean;
  isMiniApp?: boolean;
}

export interface CloudUploadState {
  loading: boolean;
  /** How the last upload ended; stays while the next one runs. */
  statusFlag: '' | 'success' | 'error';
  /** In whole per cent. */
  progress?: number;
  /** What the service says of the file in its folder. */
  data?: Fields;
}

/** Fails with the service's own words, or with none. */
async function dataOf(call: Promise<{ status: string; data?: unknown }>): Promise<unknown> {
  const { data: reply, error } = await settleRequest(call);
  if (error) throw new Error(textOf(error.response?.errorMessage));
  return reply.data;
}

/** Puts files into the user's own space. `start` resolves with what the service says of the file there, if it worked. */
export function cloudUploadFlow({
  showSuccessToast = true,
  showUploadingToast = false,
  isMiniApp = false,
}: CloudUploadOptions = {}): [
  start: (file: File) => Promise<Fields | undefined>,
  state: ViewStore<CloudUploadState>,
] {
  const state = createViewStore<CloudUploadState>({ loading: false, statusFlag: '' });

  const upload = async (upFile: File) => {
    const folderId = textOf(recordOf(await dataOf(getCloudFileUserInfo())).rootNodeId);
    const onUploadProgress = ({ loaded, total }: ProgressEvent) => {
      const progress = Math.ceil((loaded / total) * 100);
      if (progress) state.update({ progress });
    };
    const request = { parentFolderId: folderId, guid: newId(), upFile, onUploadProgress, isMiniApp };
    const fileId = textOf(await dataOf(uploadCloudFile(request)));
    const parentFolderNodeInfo = { folderPath: 'root', folderId };
    return recordOf(await dataOf(saveUploadedCloudFile({ parentFolderNodeInfo, fileId })));
  };

  const start = async (file: File) => {
    state.update({ loading: true, progress: undefined, data: undefined });
    const saving = upload(file);
    try {
      const data = await (showUploadingToast ? waitWithToast(translate('cloudUploading'), saving) : saving);
      state.update({ loading: false, statusFlag: 'success', data });
      if (showSuccessToast) void showToast(translate('SaveSuccess'));
      return data;
    } catch (error) {
      state.update({ loading: false, statusFlag: 'error' });
      const { message } = error as Error;
      if (message) void showToast(message);
      return undefined;
    }
  };
  return [start, state];
}
