import { openDocumentPicker } from '~/app/host/hostBridge';
import { abandonPicker } from '~/app/host/members/filePickers';
import { readFile } from '~/app/net/readFile';
import { uploadedFilePath } from '~/app/net/uploadedFilePath';
import { attachmentKey, attachmentsOf } from '~/chat/composer/attachments/attachmentsOf';
import { parseUploadFilesPayload } from '~/chat/composer/attachments/nativeUploads';
import { appStore } from '~/chat/engine/store/store';

interface PickOptions {
  signal: AbortSignal;
  /** One was chosen, and is on its way. */
  onChosen: () => void;
}

/** Also of files that were given up on their way: a later choice isn't to take them for its own. */
const chosenIds = new Set<string>();

/**
 * Lets the user choose a file with the phone's own picker. The phone sends it to the file service, tells of that by
 * `uploadFiles`, and it is read from there. Of a picker that is closed without a choice nobody hears: then the promise
 * stays open.
 */
export function pickFileInPhone({ signal, onChosen }: PickOptions): Promise<File> {
  const attached = attachmentsOf(appStore.getState().a2a).map(attachmentKey);
  return new Promise((resolve, reject) => {
    const former = window.uploadFiles;
    let chosenId: string | undefined;
    const release = () => {
      if (window.uploadFiles === hear) window.uploadFiles = former;
    };
    const hear = (payload?: unknown) => {
      const report = parseUploadFilesPayload(payload).find(({ localTaskId = '' }) => {
        const id = String(localTaskId);
        if (chosenId !== undefined) return id === chosenId;
        return !signal.aborted && !attached.includes(id) && !chosenIds.has(id);
      });
      // Attachments of the chat go on meanwhile.
      if (!report) return former?.(payload);
      const { localTaskId = '', fileStatus, fileName, name = '', uploadedFileName, fileId = '' } = report;
      if (chosenId === undefined) onChosen();
      chosenId = String(localTaskId);
      // Some phones give none.
      if (chosenId) chosenIds.add(chosenId);
      if (Number(fileStatus) === 0) return undefined;
      release();
      const ownName = fileName || name;
      if (Number(fileStatus) !== 1 || !fileId) return reject(new Error(report.message ?? ''));
      readFile(uploadedFilePath(uploadedFileName || ownName, fileId), { signal }).then(
        (content) => resolve(new File([content], ownName, { type: content.type })),
        reject,
      );
      return undefined;
    };
    window.uploadFiles = hear;
    // What was chosen before the end is heard out: nobody else is to take it for his own.
    signal.addEventListener('abort', () => {
      if (chosenId !== undefined) return;
      // Its own function lies over this one.
      abandonPicker();
      release();
    });
    openDocumentPicker({ filterType: 'all' }).catch((error: unknown) => {
      release();
      reject(error);
    });
  });
}
