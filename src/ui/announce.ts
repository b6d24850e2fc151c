/** A reader hears only what changes in a region that stood there before. */
const SETTLE_MS = 100;

let region: HTMLElement | undefined;
let timer: ReturnType<typeof setTimeout>;

function standingRegion(): HTMLElement {
  if (region?.isConnected) return region;
  region = document.createElement('div');
  region.className = 'orvex-unseen';
  // Below the last screen it would make the page higher than the window, and sheets hold back each finger then.
  region.style.top = '0';
  region.setAttribute('role', 'status');
  document.body.append(region);
  return region;
}

/** Has screen readers say something that others see happen, once they are done with what they are saying. */
export function announce(text: string): void {
  const { firstChild } = standingRegion();
  // The same words twice are two messages.
  firstChild?.remove();
  clearTimeout(timer);
  timer = setTimeout(() => {
    standingRegion().textContent = text;
  }, SETTLE_MS);
}

/** By then a toast that was added to the page has its words. */
const DRAWN_MS = 50;

/** The UI kit draws its toasts without a word to screen readers, each as a new child of the page. */
export function announceToasts(): void {
  standingRegion();
  const read = (node: Node) => {
    const toast = node instanceof Element ? node.querySelector('.adm-toast-main') : null;
    if (toast?.textContent) announce(toast.textContent);
  };
  new MutationObserver((changes) => {
    for (const { addedNodes } of changes)
      addedNodes.forEach((node) => setTimeout(() => read(node), DRAWN_MS));
  }).observe(document.body, { childList: true });
}
