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
