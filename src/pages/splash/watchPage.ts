/** Some pages change in every frame. Told of each change they would draw a tenth fewer. */
const REST_MS = 200;

/** Calls `changed` at a change of the page and, when more follow, once after each rest. Returns the way back. */
export function watchPage(changed: () => void): () => void {
  if (typeof MutationObserver !== 'function') return () => undefined;
  let timer: ReturnType<typeof setTimeout> | undefined;
  const observer = new MutationObserver(() => {
    observer.disconnect();
    changed();
    timer = setTimeout(() => {
      watch();
      changed();
    }, REST_MS);
  });
  const watch = () =>
    observer.observe(document.documentElement, {
      childList: true,
      subtree: true,
      attributes: true,
      attributeFilter: ['open', 'hidden', 'aria-hidden', 'class', 'style'],
    });
  watch();
  return () => {
    clearTimeout(timer);
    observer.disconnect();
  };
}
