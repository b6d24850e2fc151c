import { useSyncExternalStore } from 'react';
import { createViewStore } from '~/chat/engine/stream/viewStore';

/** Whether a finished conversation is being replayed. */
export const revealState = createViewStore({ isActive: false });

export const useIsRevealing = (): boolean =>
  useSyncExternalStore(revealState.subscribe, () => revealState.get().isActive);
