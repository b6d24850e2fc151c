import { downloadFile } from '~/app/host/hostBridge';
import { saveAs } from '~/app/host/saveAs';
import { hasHostMember } from '~/app/host/zlobject';
import { toAbsoluteUrl } from '~/app/net/projectFileUrl';
import { checkFile } from '~/app/net/readFile';
import { downloadCloudEntry } from '../store/cloudFilesService';
import { cloudFilePath } from '../store/createCloudFilesApi';
import type { FileEntry } from '../store/FileEntry';

/** Saves a file of the library. The host fetches one of the cloud by itself; `read` is it when it is there already. */
export async function saveEntry(entry: FileEntry, source: string, read?: Blob): Promise<void> {
  const { name, file_id: fileId, blob } = entry;
  if (source !== 'local' && fileId && hasHostMember('downOrvexFile')) {
    const url = toAbsoluteUrl(cloudFilePath(fileId, name));
    const isTaken = await checkFile(url).then(
      () => downloadFile({ fileName: name, url }),
      () => false,
    );
    if (!isTaken) throw new Error('下载失败');
    return;
  }
  const file = read ?? (source === 'local' ? blob : await downloadCloudEntry(entry));
  if (!file) throw new Error('本地文件不可用');
  saveAs(file, name);
}
