import { localHost, type PickedFile } from './calls';
import { heldPhone } from './heldPhone';
import { sendUp } from './library';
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

/** The browser's own choice of files stands in for the phone's. */
function choose(accept: string, isSingle = false): Promise<File[]> {
  const input = document.createElement('input');
  Object.assign(input, { type: 'file', accept, multiple: !isSingle });
  return new Promise((resolve) => {
    input.onchange = () => resolve([...input.files!]);
    input.oncancel = () => resolve([]);
    input.click();
  });
}

const pick = (accept: string, prepared: () => PickedFile[]) => () =>
  heldPhone() ? void choose(accept).then(sendUp) : report(prepared());

export const pickers = {
  showFilterOpenFilePicker: pick('', () => localHost.pickedFiles),
  showFilterPicturesPicker: pick('image/*', () => localHost.pickedPictures),
  showFilterPhotoPicker: pick('image/*', () => localHost.pickedPictures),
};

async function dataUrlOf(picture: Blob): Promise<string> {
  const reader = new FileReader();
  reader.readAsDataURL(picture);
  await new Promise((resolve) => (reader.onload = resolve));
  return reader.result as string;
}

async function readPicture({ fileName, fileId }: PickedFile): Promise<string> {
  const address = `/ZoltBrevantWeb/node/getFileStream/${encodeURIComponent(fileName)}?fileId=${fileId}`;
  const reply = await fetch(address, { headers: { zoltsessionid: readPhone().sessionId } });
  if (!reply.ok) throw new Error(`HTTP ${reply.status}`);
  return dataUrlOf(await reply.blob());
}

/** A sheet of the phone's own has no picker: it asks for the picture itself. Closed without a choice it says nothing. */
export async function pickPortrait(requestId: unknown): Promise<void> {
  const [picture] = heldPhone() ? await choose('image/*', true) : localHost.pickedPictures;
  if (!picture) return;
  const answer = await (picture instanceof File ? dataUrlOf(picture) : readPicture(picture)).then(
    (dataURL) => ({ dataURL }),
    (error: unknown) => ({ error: String(error) }),
  );
  window.dispatchEvent(new CustomEvent('orvex:profile-image-result', { detail: { requestId, ...answer } }));
}
