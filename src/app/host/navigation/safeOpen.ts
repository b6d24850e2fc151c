import { parseUrl } from '~/app/base/links/parseUrl';
import { toSafeHttpUrl } from '~/app/base/links/newsLink';
import { openUrlInHost } from './openInHost';

/** The host's own form for its pages: !PAGE(Kv9,600000.SH) */
const HOST_PAGE = /^!PAGE\([^()]*\)$/;

/**
 * The one way to open an address that an answer, a source or a file names: web addresses, and inside the host its own
 * pages. False for everything else, which doesn't open.
 */
export function safeOpen(address: unknown, options?: Parameters<typeof openUrlInHost>[1]): boolean {
  const text = String(address ?? '').trim();
  const isHostPage = HOST_PAGE.test(text);
  const url = isHostPage ? window.zlobject && text : text && toSafeHttpUrl(parseUrl(text, document.baseURI));
  if (url) openUrlInHost(url, options);
  return !!url;
}
