import { readDataUrl } from '~/app/base/records/readDataUrl';
import { withoutPath } from './members/downloadFile';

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

/** Browsers open files of other sites instead of saving them, unless the page may read them itself. */
async function saveFromElsewhere(address: string, fileName: string): Promise<void> {
  const isOpen = await fetch(address, { method: 'HEAD' }).then(
    ({ ok }) => ok,
    () => false,
  );
  if (isOpen) followBlob(await fetchBlob(address), fileName);
  else follow(address, fileName);
}

async function saveByHost(data: Blob | string, fileName: string): Promise<void> {
  const blob = typeof data === 'string' ? await fetchBlob(data) : data;
  window.nativeSaveBase64File?.(await readDataUrl(blob), withoutPath(fileName));
}

/** Starts saving a file, or what an address names, on the device. Failures are only written to the console. */
export function saveAs(
  data: Blob | string,
  name = (data instanceof File && data.name) || document.title || 'download',
): void {
  const warn = (error: unknown) => console.error('could not download file', error);
  if ('download' in HTMLAnchorElement.prototype) {
    if (data instanceof Blob) followBlob(data, name);
    else if (isElsewhere(data)) saveFromElsewhere(data, name).catch(warn);
    else follow(data, name);
  } else if (window.nativeSaveBase64File) saveByHost(data, name).catch(warn);
  else console.error('浏览器不支持Blob文件下载');
}
