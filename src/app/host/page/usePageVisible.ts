import { useSyncExternalStore } from 'react';
import { isPageVisible, subscribePageVisibility } from './pageVisibility';

/** Whether the user sees the page now: its document, and the host's tab or container around it. */
export const usePageVisible = (): boolean => useSyncExternalStore(subscribePageVisibility, isPageVisible);
