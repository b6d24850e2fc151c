import { scrollBoxOf } from '~/ui/whenNear';

/** Web views of iPhones leave it to the page. */
const browserHolds = () => window.CSS?.supports?.('overflow-anchor', 'auto') ?? true;

/** Whoever reads below `element` goes on reading the same line when it grows or shrinks. Returns its undo. */
export function holdPlace(element: HTMLElement | null): () => void {
  const box = element && !browserHolds() && scrollBoxOf(element);
  if (!box) return () => undefined;
  let height = element.offsetHeight;
  const observer = new ResizeObserver(() => {
    const growth = element.offsetHeight - height;
    height += growth;
    const endBefore = element.getBoundingClientRect().bottom - growth;
    if (growth && endBefore <= box.getBoundingClientRect().top) box.scrollTop += growth;
  });
  observer.observe(element);
  return () => observer.disconnect();
}
