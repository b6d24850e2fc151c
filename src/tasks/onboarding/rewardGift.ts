import { createViewStore } from '~/app/base/createViewStore';

/** Set while the gift for a newcomer waits to be unwrapped. It outlives the screens, and its code loads only then. */
const gift = createViewStore({ isPending: false });

export const isRewardGiftPending = (): boolean => gift.get().isPending;
export const subscribeRewardGift = gift.subscribe;
export const showRewardGift = (): void => gift.update({ isPending: true });
export const hideRewardGift = (): void => gift.update({ isPending: false });
