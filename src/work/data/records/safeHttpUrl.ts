import { primaryFileUrl } from '~/app/base/records/fileKinds';

/** The absolute address of a link that somebody else has written; "" unless a browser may follow it. */
export function safeHttpUrl(link: unknown): string {
  const address = primaryFileUrl(
    String(link ?? '')
      .trim()
      .replace(/^`|`$/g, ''),
  );
  if (!address) return '';
  try {
    const url = new URL(address, window.location.origin);
    return /^https?:$/.test(url.protocol) ? url.href : '';
  } catch {
    return '';
  }
}
