import { localHost, type PickedFile } from './calls';
import { page, readPhone } from './phone';

/** What the user has chosen goes up, and the page hears of each file: first under way, then done. */
const report = (chosen: PickedFile[]) => {
  const files = chosen.map((file) => ({ ...file, localTaskId: crypto.randomUUID() }));
  const tell = (fileStatus: number) =>
    page.uploadFiles?.(
      JSON.stringify(files.map((file) => ({ ...file, fileStatus, uploadedFileName: file.fileName }))),
    );
  setTimeout(() => {
    tell(0);
    if (files.length > 0) setTimeout(() => tell(1), 300);
  }, 50);
};

export const pickers = {
  showFilterOpenFilePicker: () => report(localHost.pickedFiles),
  showFilterPicturesPicker: () => report(localHost.pickedPictures),
  showFilterPhotoPicker: () => report(localHost.pickedPictures),
};

async function readPicture({ fileName, fileId }: PickedFile): Promise<string> {
  const address = `/ZoltBrevantWeb/node/getFileStream/${encodeURIComponent(fileName)}?fileId=${fileId}`;
  const reply = await fetch(address, { headers: { zoltsessionid: readPhone().sessionId } });
  if (!reply.ok) throw new Error(`HTTP ${reply.status}`);
  const reader = new FileReader();
  reader.readAsDataURL(await reply.blob());
  await new Promise((resolve) => (reader.onload = resolve));
  return reader.result as string;
}

/** A sheet of the phone's own has no picker: it asks for the picture itself. Closed without a choice it says nothing. */
export async function pickPortrait(requestId: unknown): Promise<void> {
  const [picture] = localHost.pickedPictures;
  if (!picture) return;
  const answer = await readPicture(picture).then(
    (dataURL) => ({ dataURL }),
    (error: unknown) => ({ error: String(error) }),
  );
  window.dispatchEvent(new CustomEvent('orvex:profile-image-result', { detail: { requestId, ...answer } }));
}
