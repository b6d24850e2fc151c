/**
 * Makes the phone's title bar and its buttons. A button is 44 px square to fill the bar's height.
 */
export function barButton(text: string, label: string, press: () => void): HTMLButtonElement {
  const element = document.createElement('button');
  element.textContent = text;
  element.setAttribute('aria-label', label);
  element.style.cssText = 'width:44px;height:44px;border:0;background:none;color:inherit;font-size:20px';
  element.onclick = press;
  return element;
}

/** The phone's own bar above a page, 44 px high. */
export function drawBar(...content: HTMLElement[]): HTMLElement {
  const bar = document.createElement('header');
  bar.id = 'local-host-title-bar';
  bar.style.cssText =
    'position:fixed;z-index:1;top:0;left:0;right:0;height:44px;display:flex;align-items:center;background:#eceef2;color:#111;font:600 17px/44px sans-serif';
  bar.append(...content);
  // Beside the body, not in it, so that a page that replaces its body's content keeps the bar.
  document.documentElement.append(bar);
  return bar;
}
