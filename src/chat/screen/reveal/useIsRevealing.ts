import { useSyncExternalStore } from 'react';
import { revealState } from '~/chat/engine/item/revealState';

export const useIsRevealing = (): boolean =>
  useSyncExternalStore(revealState.subscribe, () => revealState.get().isActive);
