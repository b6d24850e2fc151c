/*
 * Tells the page which library features a phone of a given version has, draws the dialog that
 * names a new folder, and uploads files on the page's behalf. Prepared files wait in `transfers`
 * under a random id from `keepFiles` until `startUploads` is called with that id. From there they
 * go as `File` objects to `sendUp`, which uploads them and reports through `page.uploadFiles`.
 */
import { page, readPhone } from './phone';

/** From this version on the phone knows the files library. */
const LIBRARY_VERSION = [26, 9];

export function libraryGlobals(version: string): object {
  // Compared as numbers: 26.10 passes because 10 >= 9, though as text it would sort before 26.9.
  // 27.0 passes by its major alone, and 26.6.3 gets an empty object.
  const [major, minor] = version.split('.').map(Number);
  const knowsLibrary =
    major > LIBRARY_VERSION[0] || (major === LIBRARY_VERSION[0] && minor >= LIBRARY_VERSION[1]);
  return knowsLibrary
    ? {
        __orvexFilesDrawer: true,
        __orvexNativeFolderCreateSupported: true,
        __orvexCloudLibraryAttachmentsSupported: true,
      }
    : {};
}

const DIALOG = 'local-host-folder';

export interface FolderRequest {
  requestId?: string;
  visible?: boolean;
  error?: string;
}

/** Asks for the name of a new folder; the page says whether it can have it. */
export function askFolderName({ requestId, visible, error = '' }: FolderRequest): void {
  // The old dialog goes first whatever is asked, so no second one can stand beside it. A call with
  // `error` thus draws a fresh form with an empty field, and one without `visible` just closes it.
  document.getElementById(DIALOG)?.remove();
  if (!visible) return;
  // Answering leaves the dialog open until the page calls again. `requestId` goes back unchanged,
  // so the page can match the answer.
  const answer = (detail: object) =>
    window.dispatchEvent(new CustomEvent('orvex:folder-create-action', { detail: { requestId, ...detail } }));
  const form = document.createElement('form');
  form.id = DIALOG;
  form.style.cssText =
    'position:fixed;top:35%;left:10%;right:10%;z-index:10000;padding:16px;border-radius:14px;background:#fff;color:#111;font:16px sans-serif';
  const name = document.createElement('input');
  name.setAttribute('aria-label', '文件夹名称');
  name.style.cssText = 'width:100%;height:40px;margin:12px 0;font:inherit';
  const [cancel, create] = ['取消', '完成'].map((text) => {
    const button = document.createElement('button');
    button.textContent = text;
    button.style.cssText = 'width:50%;height:44px;font:inherit';
    return button;
  });
  // A button in a form submits by default. `create` relies on that; `cancel` must opt out.
  cancel.type = 'button';
  cancel.onclick = () => answer({ action: 'cancel' });
  form.onsubmit = (event) => {
    event.preventDefault();
    answer({ action: 'submit', name: name.value });
  };
  form.append('新建文件夹', name, error, document.createElement('br'), cancel, create);
  document.body.append(form);
}

interface NativeFile {
  name: string;
  type: string;
  size: number;
  base64: string;
}

/** What a page prepared for the chat. */
export interface HandedOver {
  prompt?: string;
  nativeFileUploads?: NativeFile[];
}

const transfers = new Map<string, NativeFile[]>();

/** Keeps the files until the chat stands, and gives it their name instead. */
export function keepFiles(payload: HandedOver): object {
  const { nativeFileUploads, ...rest } = payload;
  // Without files the same object goes back. An empty list still counts as files and gets an id.
  if (!nativeFileUploads) return payload;
  const id = crypto.randomUUID();
  transfers.set(id, nativeFileUploads);
  return { ...rest, nativeFileUploadTransferId: id };
}

async function post(path: string, body: object | Blob): Promise<Record<string, never>> {
  const isFile = body instanceof Blob;
  const reply = await fetch(path, {
    method: 'POST',
    headers: {
      zoltsessionid: readPhone().sessionId,
      'content-type': isFile ? body.type || 'application/octet-stream' : 'application/json',
    },
    body: isFile ? body : JSON.stringify(body),
  });
  const text = await reply.text();
  return text ? JSON.parse(text) : {};
}

/** The phone goes the same way to the storage as a page does. */
async function upload(file: File): Promise<string> {
  const { name, type, size } = file;
  const request = { provider: 'orvex', fileId: crypto.randomUUID(), metadata: { name, size, type } };
  const { files } = (await post('/aggregation/api/upload', { files: [request] })) as unknown as {
    files: { resourceId: string; presignedUrl: string }[];
  };
  await post(files[0].presignedUrl, file);
  for (;;) {
    await new Promise((resolve) => setTimeout(resolve, 300));
    const options = { id: request.fileId };
    const { data } = (await post('/aggregation/api/files/upload-status', {
      resourceId: files[0].resourceId,
      options,
    })) as unknown as { data: { status: string; fileId: string } };
    if (data.status === 'finish') return data.fileId;
  }
}

/** Files go up, and the page hears of each: first under way, then done. */
export async function sendUp(files: File[]): Promise<void> {
  // One list for the whole batch, in the order of `files`. Each report sends all of it: two files
  // that succeed give three calls, with statuses 0 0, then a single 1, then 1 1.
  const reports = files.map(({ name, size }) => ({
    localTaskId: crypto.randomUUID(),
    fileName: name,
    uploadedFileName: name,
    fileSize: size,
    fileId: '',
    fileStatus: 0,
  }));
  const report = () => page.uploadFiles?.(JSON.stringify(reports));
  report();
  await Promise.all(
    files.map(async (file, index) => {
      Object.assign(reports[index], { fileId: await upload(file), fileStatus: 1 });
      report();
    }),
  );
}

/** The chat is there for the files that it was to get. */
export async function startUploads(transferId: string): Promise<void> {
  const files = transfers.get(transferId) ?? [];
  // Taken out before the upload starts, so a second call with this id finds nothing and reports an
  // empty list.
  transfers.delete(transferId);
  await sendUp(
    files.map(({ name, type, base64 }) => {
      // `atob` gives one character per byte, so the codes are the bytes: `AQI=` becomes 1 and 2.
      const bytes = Uint8Array.from(atob(base64), (character) => character.charCodeAt(0));
      return new File([bytes], name, { type });
    }),
  );
}
