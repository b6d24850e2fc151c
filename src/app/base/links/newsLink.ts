import { NEWS_ARTICLE_DOMAINS, NEWS_INTERNAL_PAGE_ORIGIN, NEWS_PAGE_DOMAINS } from '../settings';
import { parseUrl } from './parseUrl';

/** Cancelled by whoever opens the article; `detail.path` is the route that shows it. */
export const OPEN_NEWS_EVENT = 'orvex:open-news';

const isBelow = (host: string, domains: readonly string[]) =>
  domains.some((domain) => host.endsWith(`.${domain}`));

/** The whole address when it is plain http(s) without credentials, else "". */
export function toSafeHttpUrl(value: unknown): string {
  const url = parseUrl(value);
  if (!url || !/^https?:$/.test(url.protocol) || url.username || url.password) return '';
  return url.href;
}

/** Whether the article at this address may open inside the application instead of in a browser. */
export function isTrustedNewsHost(address: unknown): boolean {
  const { protocol, hostname, origin } = window.location;
  const isOwnPage =
    (protocol === 'https:' && isBelow(hostname, NEWS_PAGE_DOMAINS)) || origin === NEWS_INTERNAL_PAGE_ORIGIN;
  return isOwnPage && isBelow(parseUrl(address)?.hostname ?? '', NEWS_ARTICLE_DOMAINS);
}

/** Opens the original article, over the chat when that is where the reader is. False for an unsafe address. */
export function openNewsOriginal(address: unknown): boolean {
  const url = toSafeHttpUrl(address);
  if (!url) return false;
  const path = `/news/original?url=${encodeURIComponent(url)}`;
  const isUntaken = window.dispatchEvent(
    new CustomEvent(OPEN_NEWS_EVENT, { cancelable: true, detail: { path } }),
  );
  if (isUntaken) window.location.hash = path;
  return true;
}
