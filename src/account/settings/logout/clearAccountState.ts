import { CACHE_MEETING, CACHE_PDFSESSION } from '~/app/base/conversation/chatConstants';
import { getAccountScope, isAccountScopeCurrent } from '~/app/net/accountScope';
import { resetDeactivationState } from '~/app/net/userDeactivation';
import { forgetUserRecords } from '~/app/net/forgetUserRecords';
import { CACHE_KEY_QALIST } from '~/chat/engine/conversation/conversationConstants';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { docActions, meetingActions } from '~/chat/engine/store/chatSideSlices';
import { appStore } from '~/chat/engine/store/store';
import { resetLinkCaches } from '~/links/resetLinkCaches';
import { forgetCatalogs } from '~/market/detail/quote/catalogMemory';
import { forgetMeetings } from '~/meeting/data/cache/forgetMeetings';
import { clearPersonalisationCache } from '../../service/userPersonalisationCache';
import { clearUserProfileCache } from '../../service/userProfileCache';

function clearStore(): void {
  appStore.dispatch(a2aActions.clearQAList());
  appStore.dispatch(a2aActions.clearChatDoc());
  appStore.dispatch(docActions.clearQAList());
  appStore.dispatch(meetingActions.clearQAList());
  appStore.dispatch(a2aActions.setskillMapIntranet(false));
}

function clearStorage(): void {
  forgetUserRecords(getAccountScope().identity);
  forgetCatalogs();
  forgetMeetings();
  try {
    for (const key of [CACHE_KEY_QALIST, CACHE_PDFSESSION, CACHE_MEETING]) sessionStorage.removeItem(key);
    for (const key of ['QAList', 'a2a-context-id']) localStorage.removeItem(key);
  } catch {
    // Forbidden storage keeps nothing.
  }
}

/** Drops every trace of the user from this page and the phone. False when somebody else has come meanwhile. */
export function clearAccountState(): boolean {
  const scope = getAccountScope();
  window.dispatchEvent(new CustomEvent('orvex:account-logout'));
  const steps = [
    clearUserProfileCache,
    resetDeactivationState,
    clearPersonalisationCache,
    resetLinkCaches,
    clearStore,
    clearStorage,
  ];
  return steps.every((clear) => {
    if (!isAccountScopeCurrent(scope)) return false;
    clear();
    return true;
  });
}
