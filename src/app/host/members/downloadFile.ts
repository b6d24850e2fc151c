import { hasHostMember, tellHost } from '../zlobject';

/** Left as it is where a decoded "?" or "#" would end the path of a file that is called so. */
function decodeOnce(url: string): string {
  try {
    return /^[^?#]*%(23|3f)/i.test(url) ? url : decodeURIComponent(url);
  } catch {
    return url;
  }
}

/** Whoever delivers a file names it, and phones save it by that name: it must not lead out of their folder, nor hold what their disks refuse. */
export const withoutPath = (fileName: string): string => fileName.replace(/[\\/:*?"<>|\n]/g, '_');

/** False when the host refuses it. The host wants the address decoded; a browser link needs it as given, or "%2F" and "%23" change their meaning. */
export function downloadFile({ fileName = '', url }: { fileName?: string; url?: string }): boolean {
  if (!url) return false;
  if (hasHostMember('downOrvexFile'))
    return tellHost('downOrvexFile', withoutPath(fileName), decodeOnce(url));
  const link = document.createElement('a');
  link.href = url;
  link.download = fileName;
  // Browsers open files of other hosts instead of saving them: the application must stay.
  if (/^https?:$/.test(link.protocol) && link.host !== window.location.host) link.target = '_blank';
  // A click on such a link would run it.
  if (link.protocol !== 'javascript:') link.click();
  return true;
}
