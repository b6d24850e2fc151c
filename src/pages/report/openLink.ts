import { callPhone } from './callPhone';

/** By itself a link would put a stranger's page into this one's place, beside the phone's own functions. */
export function openLink(event: Event, target: Element): void {
  const link = target.closest('a, area');
  const address = link?.getAttribute('href') ?? link?.getAttribute('xlink:href');
  if (!address || address.startsWith('#')) return;
  const { protocol, href: url } = Object.assign(document.createElement('a'), { href: address });
  if (!/^https?:$/.test(protocol)) return;
  event.preventDefault();
  callPhone('shellreq', JSON.stringify({ operate: 'openurl', data: { url, iswkwebview: 1 } }));
}
