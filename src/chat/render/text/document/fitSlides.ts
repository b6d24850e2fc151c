const MARKER = 'data-mobile-ppt-html-layout';

/** Decks are laid out for a desk: thumbnails at the side of the slide. On a phone they go in a row above it. */
const LAYOUT = `@media (max-width: 768px) {
  html, body { width: 100% !important; height: 100% !important; margin: 0 !important; }
  #app { display: flex !important; flex-direction: column !important; width: 100% !important; height: 100vh !important; }
  #rail { display: flex !important; flex: none !important; flex-direction: row !important; width: 100% !important; height: 38vh !important; min-height: 120px !important; max-height: 45vh !important; overflow-x: auto !important; overflow-y: hidden !important; scrollbar-width: none !important; }
  #rail::-webkit-scrollbar { display: none !important; }
  #rail > * { display: flex !important; flex: none !important; align-items: center !important; justify-content: center !important; }
  #stage { flex: 1 !important; width: 100% !important; min-height: 0 !important; overflow: auto !important; }
}`;

/** Makes a slide deck readable on a phone; any other document stays as it is. */
export function fitSlides(page: Document): void {
  const isDeck = ['app', 'rail', 'stage'].every((id) => page.getElementById(id));
  if (!isDeck || page.querySelector(`[${MARKER}]`)) return;
  const style = page.createElement('style');
  style.setAttribute(MARKER, 'true');
  style.textContent = LAYOUT;
  page.head.append(style);
}
