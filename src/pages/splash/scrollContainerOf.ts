/** What can't be asked for its style is taken to scroll. */
function overflowOf(element: Element): string {
  try {
    return getComputedStyle(element).overflowY;
  } catch {
    return 'auto';
  }
}

const overflows = ({ scrollHeight, clientHeight }: Element) => scrollHeight > clientHeight + 1;

/** What scrolls under a finger at `target`, if anything does: a box, or the page as a whole. */
export function scrollContainerOf(target: EventTarget | null): Element | undefined {
  const { documentElement: root, body } = document;
  const page = document.scrollingElement ?? root ?? body;
  if (!(target instanceof Element)) return page;
  // The window scrolls by the style of the root or, where that says nothing, of the body, which then don't themselves.
  const lender = body && overflowOf(root) === 'visible' ? body : root;
  for (let element: Element | null = target; element; element = element.parentElement) {
    if (element === lender || element === root)
      return overflows(page) && !/hidden|clip/.test(overflowOf(lender)) ? page : undefined;
    if (overflows(element) && !/hidden|clip|visible/.test(overflowOf(element))) return element;
  }
  return undefined;
}
