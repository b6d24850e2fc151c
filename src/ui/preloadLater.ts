/** By then the screen has what it needs itself. */
const PAUSE_MS = 2000;

let queue: Promise<unknown> = Promise.resolve();

/**
 * Loads what a next tap would wait for, once the screen stands: one part after the other, since all at once would hold
 * up on a slow line what is asked for meanwhile. Returns its undo, for effects; a part that can't be loaded is left to
 * whoever shows it.
 */
export function preloadLater(load: () => unknown): () => void {
  let isWanted = true;
  const timer = setTimeout(() => {
    queue = queue.then(() => isWanted && load()).catch(() => undefined);
  }, PAUSE_MS);
  return () => {
    isWanted = false;
    clearTimeout(timer);
  };
}
