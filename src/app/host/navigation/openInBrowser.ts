import { parseUrl } from '~/app/base/links/parseUrl';

/** A new window for a web address. Addresses come from answers, so nothing but http(s) opens, and without a way back. */
export function openInBrowser(url: string, target = '_blank'): void {
  const address = parseUrl(url, document.baseURI);
  if (address && /^https?:$/.test(address.protocol)) window.open(address.href, target, 'noopener');
}
