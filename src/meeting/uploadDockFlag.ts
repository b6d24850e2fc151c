/**
 * Set once something happens in the meeting upload store. Until then the dock that shows uploads over every screen has
 * nothing to show, and its code isn't fetched.
 */
let ready = false;
const listeners = new Set<() => void>();

export const isUploadDockReady = (): boolean => ready;

export function subscribeUploadDockReady(listener: () => void): () => void {
  listeners.add(listener);
  return () => {
    listeners.delete(listener);
  };
}

export function markUploadDockReady(): void {
  if (ready) return;
  ready = true;
  for (const listener of listeners) listener();
}
