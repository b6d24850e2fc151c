import { barButton, drawBar } from './bar';
import { page } from './phone';

/**
 * A plain bar above the page, which keeps the rest of the window, its fixed parts included. Returns the
 * host's members that change the bar.
 */
export function drawTitleBar() {
  const menu = barButton('☰', 'menu', () => page.clickMenuIcon?.());
  const add = barButton('＋', 'add', () => page.clickAddAnchorIcon?.());
  const title = document.createElement('div');
  title.style.cssText = 'flex:1;text-align:center;overflow:hidden;text-overflow:ellipsis;white-space:nowrap';
  drawBar(menu, title, add);
  add.style.visibility = 'hidden';

  const style = document.createElement('style');
  style.textContent =
    'body{position:fixed!important;top:44px;height:auto!important;right:0;bottom:0;left:0;overflow:auto;transform:translateZ(0)}';
  document.documentElement.append(style);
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
