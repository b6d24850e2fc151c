/*
 * Builds a phone's screen with a menu and switches between application pages, each in an iframe.
 * `show` opens a page if needed, tells the old and the new one about their visibility, hides the
 * others and has `draw` rebuild the menu. Both work from the shared `pages` and `shown`. Changes
 * of the phone arrive through `followPhone` and trigger `draw` too, so a new order or language
 * shows without a reload.
 */
import { menuOrder } from './menuOrder';
import type { HeldPhone } from './heldPhone';
import { followPhone, readPhone, watchPhone } from './phone';
import { showNotice } from './showNotice';

/**
 * The phone around the application: a page for each entry of its menu, opened at the first tap and kept as long as the
 * phone is. What the address says of the phone holds for all of them.
 */
const ENTRIES: Record<string, { zh: string; en: string; route: string; icon: string }> = {
  '210': { zh: '首页', en: 'Home', route: '/zoltGPT/true', icon: 'M4 5h16v11H9l-5 4z' },
  '202': { zh: '投资', en: 'Investments', route: '/stockHome', icon: 'M4 18l5-6 4 3 7-9' },
  '230': { zh: '团队工作', en: 'Team Work', route: '/work', icon: 'M4 8h16v11H4zM9 8V5h6v3' },
  '221': { zh: '会议', en: 'Meetings', route: '/meeting', icon: 'M4 6h16v13H4zM8 3v5M16 3v5M4 11h16' },
  '220': {
    zh: '拓客服务',
    en: 'Workspace',
    route: '/link',
    icon: 'M4 10h4l8-5v14l-8-5H4zM19 9a4 4 0 010 6',
  },
  '231': { zh: '资料库', en: 'Files', route: '/menu-placeholder/files', icon: 'M3 6h7l2 2h9v11H3z' },
  '232': {
    zh: '自动任务',
    en: 'Tasks',
    route: '/scheduledTasks',
    icon: 'M12 21a9 9 0 100-18 9 9 0 000 18zM12 7v5l4 2',
  },
  '233': {
    zh: '工具市场',
    en: 'Tools',
    route: '/tools-market',
    icon: 'M4 4h6v6H4zM14 4h6v6h-6zM4 14h6v6H4zM14 14h6v6h-6z',
  },
  my: {
    zh: '我的',
    en: 'Me',
    route: '/my',
    icon: 'M12 11a4 4 0 100-8 4 4 0 000 8zM5 21v-2a5 5 0 015-5h4a5 5 0 015 5v2',
  },
};
/** Always the last: the order is the user's for the others only. */
const MY = 'my';
const MORE = { zh: '更多', en: 'More', icon: 'M5 11h1v1H5zM11.5 11h1v1h-1zM18 11h1v1h-1z' };
/** Beside the one that holds the rest. */
const TABS = 4;

/**
 * The rule for `[hidden]` needs `!important`, or `display: flex` on `nav` would keep the closed
 * `#more` visible. That one sits 62px from the bottom to clear the menu, whose buttons are 54px
 * high.
 */
const style = `
html, body { height: 100%; margin: 0; }
body { display: flex; align-items: center; justify-content: center; background: #dfe3ea; font: 11px system-ui, sans-serif; }
main { position: relative; display: flex; flex-direction: column; width: 100%; height: 100%; overflow: hidden; background: #fff; transform: translateZ(0); }
@media (min-width: 560px) {
  main { width: 390px; height: min(844px, 100% - 32px); border-radius: 36px; box-shadow: 0 0 0 10px #16181d, 0 20px 60px #0004; }
}
iframe { flex: 1; width: 100%; min-height: 0; border: 0; color-scheme: normal; }
nav { display: flex; border-top: 1px solid #e4e7ec; background: #fff; }
nav button { flex: 1; min-width: 0; height: 54px; padding: 0; border: 0; background: none; color: #5c6370; font: inherit; }
nav button[aria-current], nav button[aria-expanded=true] { color: #1d5fe0; }
svg { display: block; width: 22px; height: 22px; margin: 0 auto 3px; fill: none; stroke: currentColor; stroke-width: 1.8; stroke-linecap: round; stroke-linejoin: round; }
#more { position: absolute; right: 8px; bottom: 62px; left: 8px; border: 0; border-radius: 14px; box-shadow: 0 4px 24px #0003; }
[hidden] { display: none !important; }`;

document.head.append(Object.assign(document.createElement('style'), { textContent: style }));
const screen = Object.assign(document.createElement('main'), { className: 'phone' });
const more = Object.assign(document.createElement('nav'), { id: 'more', hidden: true });
const menu = document.createElement('nav');
screen.append(more, menu);

const pages = new Map<string, HTMLIFrameElement>();
/**
 * Empty until the first `show`, so it matches no entry before that.
 */
let shown = '';

function openPage(id: string): HTMLIFrameElement {
  const frame = document.createElement('iframe');
  frame.title = ENTRIES[id].en;
  frame.allow = 'microphone; clipboard-read; clipboard-write';
  frame.src = `/Zolt.A2A.OrvexChat.App/${location.search}#${ENTRIES[id].route}`;
  // `more` must already be a child of `screen`. Placed before it, the page comes above the menu in
  // the column.
  screen.insertBefore(frame, more);
  pages.set(id, frame);
  return frame;
}

function show(id: string): Window {
  const frame = pages.get(id) ?? openPage(id);
  // Going from 210 to 202, the frame of 210 hears false and that of 202 true; showing 202 again
  // tells neither. A frame just made has not loaded its page yet, so the optional call finds no
  // function there and does nothing.
  for (const [other, { contentWindow }] of pages) {
    if (other === shown && other !== id) contentWindow?.onTabVisible?.(false);
  }
  for (const page of pages.values()) page.hidden = page !== frame;
  if (shown !== id) frame.contentWindow?.onTabVisible?.(true);
  // Set before `draw`, which marks the current entry by it.
  shown = id;
  draw();
  return frame.contentWindow!;
}

/**
 * A `lang` in the address wins over the phone's setting, even an empty one, which gives the
 * Chinese labels.
 */
const language = () =>
  new URLSearchParams(location.search).get('lang') ?? readPhone().settings['i18n.locale'];

function entry({ zh, en, icon }: typeof MORE, press: () => void): HTMLButtonElement {
  const button = document.createElement('button');
  button.innerHTML = `<svg viewBox="0 0 24 24" aria-hidden="true"><path d="${icon}"/></svg>`;
  button.append(language().startsWith('en') ? en : zh);
  button.onclick = press;
  return button;
}

function draw(): void {
  // The usual order gives nine ids with `my`: 210, 202, 230 and 221 become tabs, the other five go
  // into `more`. Each id needs an entry in `ENTRIES`; `setOrvexMenuOrder` accepts just
  // rearrangements of the usual ones.
  const order = [...(JSON.parse(menuOrder.getOrvexMenuOrder()) as string[]), MY];
  const buttons = order.map((id) => {
    const button = entry(ENTRIES[id], () => {
      // Closed before `show`, whose `draw` reads this for `aria-expanded`.
      more.hidden = true;
      // The entry that is open already leads to its first screen.
      if (id === shown) pages.get(id)!.contentWindow!.location.hash = `#${ENTRIES[id].route}`;
      show(id);
    });
    if (id === shown) button.setAttribute('aria-current', 'page');
    return button;
  });
  const rest = entry(MORE, () => {
    more.hidden = !more.hidden;
    draw();
  });
  rest.setAttribute('aria-expanded', String(!more.hidden));
  // With 231 shown, at index 5 of the usual order, its own button lies in `more`, so this one is
  // marked as well. Before the first `show` the index is -1 and the mark stays off.
  if (order.indexOf(shown) >= TABS) rest.setAttribute('aria-current', 'page');
  menu.replaceChildren(...buttons.slice(0, TABS), rest);
  more.replaceChildren(...buttons.slice(TABS));
}

Object.assign(window, { __localAssistant: () => show('210'), __localNotice: showNotice } satisfies HeldPhone);
watchPhone(draw);
followPhone();
// The script stands in the page's head.
document.addEventListener('DOMContentLoaded', () => {
  // Must come before `show`: an iframe outside the document loads nothing and has no
  // `contentWindow` to return.
  document.body.append(screen);
  show('210');
});
