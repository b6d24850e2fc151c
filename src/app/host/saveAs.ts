import { readDataUrl } from '~/app/base/records/readDataUrl';
import { withoutPath } from './members/downloadFile';
import { isIosDevice } from './userAgent';

declare global {
  interface Window {
    /** Of hosts whose web view saves nothing by itself. */
    nativeSaveBase64File?: (dataUrl: string, fileName: string) => void;
  }
}

/** The browser reads what a link names only after the click. */
const LINK_LIFETIME_MS = 40_000;

function follow(href: string, fileName: string): void {
  const link = document.createElement('a');
  link.href = href;
  link.download = fileName;
  link.rel = 'noopener';
  // A click on such a link would run it.
  if (link.protocol !== 'javascript:') link.click();
}

function followBlob(blob: Blob, fileName: string): void {
  const address = URL.createObjectURL(blob);
  setTimeout(() => URL.revokeObjectURL(address), LINK_LIFETIME_MS);
  setTimeout(() => follow(address, fileName), 0);
}

const isElsewhere = (address: string) => {
  const { protocol, origin } = new URL(address, window.location.href);
  return /^https?:$/.test(protocol) && origin !== window.location.origin;
};

async function fetchBlob(address: string): Promise<Blob> {
  const response = await fetch(address);
  if (!response.ok) throw new Error(`HTTP ${response.status}`);
  return response.blob();
}

const hasLinks = () => 'download' in HTMLAnchorElement.prototype;

/** WebKit has download links, too, but in a web view they save nothing unless its application sees to it. */
const hostSaves = () => !!window.nativeSaveBase64File && (isIosDevice() || !hasLinks());

async function saveBlob(blob: Blob, fileName: string): Promise<void> {
  if (!hostSaves()) followBlob(blob, fileName);
  else window.nativeSaveBase64File?.(await readDataUrl(blob), withoutPath(fileName));
}

const isReadable = (address: string) =>
  fetch(address, { method: 'HEAD' }).then(
    ({ ok }) => ok,
    () => false,
  );

async function saveAddress(address: string, fileName: string): Promise<void> {
  const isForeign = isElsewhere(address);
  // Browsers open files of other sites instead of saving them, unless the page may read them itself.
  const byContent = isForeign ? await isReadable(address) : hostSaves();
  if (byContent) await saveBlob(await fetchBlob(address), fileName);
  else follow(address, fileName);
}

/** Starts saving a file, or what an address names, on the device. Failures are only written to the console. */
export function saveAs(
  data: Blob | string,
  name = (data instanceof File && data.name) || document.title || 'download',
): void {
  if (!hasLinks() && !hostSaves()) {
    console.error('浏览器不支持Blob文件下载');
    return;
  }
  const saving = typeof data === 'string' ? saveAddress(data, name) : saveBlob(data, name);
  saving.catch((error: unknown) => console.error('could not download file', error));
}
