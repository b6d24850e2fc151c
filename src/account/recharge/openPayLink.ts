import { parseUrl } from '~/app/base/links/parseUrl';
import { openInBrowser } from '~/app/host/navigation/openInBrowser';
import { tellHost } from '~/app/host/zlobject';

/** Services write them; anything but a web page would be no payment. */
export function readPayLink(value: unknown): string {
  const { protocol = '', href = '' } = parseUrl(value) ?? {};
  return /^https?:$/.test(protocol) ? href : '';
}

/** The host's payment page takes exactly these members. */
export function openPayLink(url: string): void {
  const command = { operate: 'openurl', data: { url, iswkwebview: 1, isforcewhitetheme: '1' } };
  if (!tellHost('shellreq', JSON.stringify(command))) openInBrowser(url);
}

/** For which versions of the phone's app payments are meant: iOS below its bound, the others from theirs on. */
export const rechargeAvailability = {
  enabled: true,
  iosVersionExclusive: '26.9.1',
  androidMinVersion: '26.9.1',
  harmonyMinVersion: '26.7.2.001',
};

/** Whether a phone's version is written in full: "26.9.1", "26.7.2.001". */
export const isDottedVersion = (text: string): boolean =>
  /^\d+(\.\d+){2,}$/.test(text.trim()) && text.split('.').every((part) => Number.isSafeInteger(Number(part)));
