import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { appStore } from '~/chat/engine/store/store';

/** The conversation is read and written again, and nothing stays chosen. */
export function endSharing(): void {
  appStore.dispatch(a2aActions.setShowShareFlag(false));
  appStore.dispatch(a2aActions.clearShareIdList());
}
