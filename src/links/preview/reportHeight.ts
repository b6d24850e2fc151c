export const HEIGHT_MESSAGE = 'orvex-preview-height';
/** Nothing that people read is taller. */
export const MAX_HEIGHT = 100_000;

/**
 * Runs within a creative whose frame is as tall as what it shows: tells the page around it how tall that is. The frame
 * grows with the document, so what would fill it is given the height of a `screen`. For `addFrameScript`.
 */
export function reportHeight(type: string, screen: number, maxHeight: number): void {
  let frame = 0;
  let told = 0;
  /** How often in a row the document has outgrown a frame that had just been made to fit. */
  let chases = 0;
  let timer: ReturnType<typeof setTimeout>;

  function fixScreenHeights(style: CSSStyleDeclaration) {
    for (const name of Array.from(style)) {
      const value = style.getPropertyValue(name);
      const fixed = value.replace(
        /([\d.]+)[dsl]?vh\b/g,
        (_whole, share) => `${(Number(share) * screen) / 100}px`,
      );
      if (fixed !== value) style.setProperty(name, fixed, style.getPropertyPriority(name));
    }
  }
  function fixRules(rules: CSSRuleList) {
    for (const rule of Array.from(rules)) {
      if ('style' in rule) fixScreenHeights(rule.style as CSSStyleDeclaration);
      if ('cssRules' in rule) fixRules(rule.cssRules as CSSRuleList);
    }
  }
  function fixAllScreenHeights() {
    for (const sheet of Array.from(document.styleSheets)) {
      try {
        fixRules(sheet.cssRules);
      } catch {
        // Another host's sheet can't be read.
      }
    }
    for (const element of Array.from(document.querySelectorAll<HTMLElement>('[style*="vh"]')))
      fixScreenHeights(element.style);
  }

  const heightOf = (element: Element) => element.getBoundingClientRect().height;

  function measureDocument() {
    const { body, documentElement } = document;
    const { marginTop, marginBottom } = getComputedStyle(body);
    const margins = (parseFloat(marginTop) || 0) + (parseFloat(marginBottom) || 0);
    // The whole page has a margin more where the last element's reaches out of the body.
    return Math.max(
      Math.ceil(heightOf(body) + margins),
      body.scrollHeight,
      Math.ceil(heightOf(documentElement)),
    );
  }

  function tell(height: number) {
    told = height;
    window.parent.postMessage({ type, height }, '*');
  }

  function measure() {
    const growth = window.innerHeight - frame;
    frame = window.innerHeight;
    let height = measureDocument();
    const isOutgrown = () => told > 0 && growth > 0 && height - told >= growth;
    if (isOutgrown()) {
      const root = document.documentElement;
      if (heightOf(root) === frame) root.style.height = `${screen}px`;
      fixAllScreenHeights();
      height = measureDocument();
    }
    chases = isOutgrown() ? chases + 1 : 0;
    if (chases > 3 || height > maxHeight) {
      // Something fills its frame, however tall that is: such a document scrolls by itself.
      window.removeEventListener('load', watchBody);
      watch.disconnect();
      height = screen;
    }
    if (height !== told) tell(height);
  }

  const watch = new ResizeObserver(() => {
    clearTimeout(timer);
    // What unfolds grows for a while, too: a second look when it has come to rest.
    if (chases < 2) measure();
    else timer = setTimeout(measure, 200);
  });
  /** It is told at once, too, how large the body is. */
  function watchBody() {
    watch.disconnect();
    watch.observe(document.body);
  }
  document.addEventListener('DOMContentLoaded', () => {
    fixAllScreenHeights();
    watchBody();
  });
  window.addEventListener('load', watchBody);
  document.addEventListener('click', (event) => {
    const link = event.target instanceof Element && event.target.closest('a');
    if (!(link instanceof HTMLAnchorElement) || event.defaultPrevented) return;
    if (link.protocol.startsWith('http')) {
      // Nobody tells how tall another page is: it scrolls by itself.
      if (!link.target) tell(screen);
      return;
    }
    const place = link.href.split('about:srcdoc#')[1];
    if (place === undefined) return;
    // The browser would look for the place within the frame alone, where nothing scrolls, and keep the step for "back".
    event.preventDefault();
    document.getElementById(decodeURIComponent(place))?.scrollIntoView();
  });
}
