import type { Notice } from '../world';
import { chatPage, heldPhone } from './heldPhone';

const ID = 'local-host-notice';
const SHOWN_MS = 8000;

/** A banner at the top of the screen, over whatever is there. */
export function showNotice({ title, text }: Pick<Notice, 'title' | 'text'>, open: () => void): void {
  // Pages inside the phone's sheets and drawers leave it to the one that fills the screen.
  if (window.parent !== window) return;
  document.getElementById(ID)?.remove();
  const banner = document.createElement('button');
  banner.id = ID;
  banner.style.cssText =
    'position:fixed;z-index:9998;top:8px;left:8px;right:8px;padding:10px 14px;border:0;border-radius:14px;background:#fffffff2;box-shadow:0 4px 24px #0004;font:14px/20px sans-serif;text-align:left;color:#111';
  for (const [line, weight] of [
    [title, 600],
    [text.slice(0, 60), 400],
  ] as const) {
    const row = document.createElement('div');
    row.textContent = line;
    row.style.cssText = `font-weight:${weight};overflow:hidden;text-overflow:ellipsis;white-space:nowrap`;
    banner.append(row);
  }
  banner.onclick = () => {
    banner.remove();
    open();
  };
  (document.querySelector('main.phone') ?? document.body).append(banner);
  setTimeout(() => banner.remove(), SHOWN_MS);
}

export const openInChat = (route: string) => (): void => {
  chatPage().location.hash = route;
};

const PUSH_LINK = /^zoltagent:\/\/pushNotification\/[^?]*\?/;

/** A page asks the phone for a notice by a link that says what is to stand on it. False for other links. */
export function showAskedNotice(link: string): boolean {
  if (!PUSH_LINK.test(link)) return false;
  const query = new URLSearchParams(link.replace(PUSH_LINK, ''));
  const redirect = query.get('alert.redirectUrl') ?? '';
  const show = heldPhone()?.__localNotice ?? showNotice;
  show({ title: 'Orvex', text: query.get('alert.content') ?? '' }, openInChat(new URL(redirect).hash));
  return true;
}
