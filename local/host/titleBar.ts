import { page } from './phone';

function button(text: string, label: string, press: () => void): HTMLButtonElement {
  const element = document.createElement('button');
  element.textContent = text;
  element.setAttribute('aria-label', label);
  element.style.cssText = 'width:44px;height:44px;border:0;background:none;font-size:20px';
  element.onclick = press;
  return element;
}

/**
 * A plain bar above the page, which keeps the rest of the window, its fixed parts included. Returns the
 * host's members that change the bar.
 */
export function drawTitleBar() {
  const bar = document.createElement('header');
  bar.id = 'local-host-title-bar';
  bar.style.cssText =
    'position:fixed;top:0;left:0;right:0;height:44px;display:flex;align-items:center;background:#eceef2;color:#111;font:600 17px/44px sans-serif';
  const menu = button('☰', 'menu', () => page.clickMenuIcon?.());
  const add = button('＋', 'add', () => page.clickAddAnchorIcon?.());
  const title = document.createElement('div');
  title.style.cssText = 'flex:1;text-align:center;overflow:hidden;text-overflow:ellipsis;white-space:nowrap';
  bar.append(menu, title, add);

  add.style.visibility = 'hidden';

  const style = document.createElement('style');
  style.textContent =
    'body{position:fixed!important;top:44px;height:auto!important;right:0;bottom:0;left:0;overflow:auto;transform:translateZ(0)}';
  document.documentElement.append(bar, style);
  return {
    setpagetitle: (text: string) => void (title.textContent = text),
    /** Without the menu the button at its place goes back; the page hears of a tap all the same. */
    setShowMenuIcon: (shown: string) => {
      menu.textContent = shown === '0' ? '‹' : '☰';
      menu.setAttribute('aria-label', shown === '0' ? 'back' : 'menu');
    },
    setShowAddIcon: (shown: string) => void (add.style.visibility = shown === '0' ? 'hidden' : 'visible'),
  };
}
