/** A new window for a web address. Addresses come from answers, so nothing but http(s) opens, and without a way back. */
export function openInBrowser(url: string, target = '_blank'): void {
  try {
    const address = new URL(url, document.baseURI);
    if (/^https?:$/.test(address.protocol)) window.open(address.href, target, 'noopener');
  } catch {
    // No address at all.
  }
}
