import { createViewStore } from '~/app/base/createViewStore';

/**
 * Set once something happens in the meeting upload store. Until then the dock that shows uploads over every screen has
 * nothing to show, and its code isn't fetched.
 */
const dock = createViewStore({ isReady: false });

export const isUploadDockReady = (): boolean => dock.get().isReady;
export const subscribeUploadDockReady = dock.subscribe;
export const markUploadDockReady = (): void => dock.update({ isReady: true });
