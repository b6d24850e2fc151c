/** Set while the gift for a newcomer waits to be unwrapped. It outlives the screens, and its code loads only then. */
let isPending = false;
const listeners = new Set<() => void>();

export const isRewardGiftPending = (): boolean => isPending;

export function subscribeRewardGift(listener: () => void): () => void {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

function set(value: boolean): void {
  isPending = value;
  listeners.forEach((listener) => listener());
}

export const showRewardGift = (): void => set(true);
export const hideRewardGift = (): void => set(false);
