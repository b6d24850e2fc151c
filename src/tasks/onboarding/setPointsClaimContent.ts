import { ACCOUNT_SCOPE_INVALIDATED_EVENT, getAccountScope } from '~/app/net/accountScope';
import { SESSION_REFRESHED_EVENT } from '~/app/net/sessionRefreshNotifier';
import { type PointsClaimFeature, pointsClaimActions } from '~/chat/engine/store/pointFirstClaim';
import { appStore } from '~/chat/engine/store/store';

let isWatching = false;

/** What the store knows of the user before is forgotten. */
function followAccount(): void {
  const { identity } = getAccountScope();
  if (appStore.getState().pointFirstClaim.scopeKey !== identity)
    appStore.dispatch(pointsClaimActions.pointsClaimScopeChanged(identity));
}

/** For the screens that know whether the user has a watchlist entry, or a holding, by now. */
export function setPointsClaimContent(feature: PointsClaimFeature, hasContent: boolean): void {
  if (!isWatching) {
    isWatching = true;
    // Another account brings another session, so these two tell of every change.
    window.addEventListener(ACCOUNT_SCOPE_INVALIDATED_EVENT, followAccount);
    window.addEventListener(SESSION_REFRESHED_EVENT, followAccount);
  }
  followAccount();
  appStore.dispatch(pointsClaimActions.setPointsClaimContent({ feature, hasContent }));
}
