import { listOf, recordOf, textOf } from '~/app/base/records/read';
import { fileShareLink } from '~/chat/share/file/projectFileShare';
import { cloudRequest } from '~/files/store/cloudRequest';
import { cloudFilePath, createCloudFilesApi } from '~/files/store/createCloudFilesApi';
import type { FileEntry } from '~/files/store/FileEntry';
import { translate } from '~/i18n/translate';

const { shareCloudFile } = createCloudFilesApi(cloudRequest);

/** Publishes a file of the user's own library. Gives the page that shows it to whoever has the link. */
export async function shareLibraryFile({ file_id: fileId = '', name }: FileEntry): Promise<string> {
  const { data } = recordOf(await shareCloudFile(fileId));
  const { success, file_id: sharedId } = recordOf(listOf(recordOf(data).results)[0]);
  if (success !== true) throw new Error(translate('work.shareLinkFailed'));
  return fileShareLink(cloudFilePath(textOf(sharedId) || fileId, name));
}
