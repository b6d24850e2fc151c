import { getAccountScope, isPresentIdentity, watchAccount } from '~/app/net/accountScope';
import { type PointsClaimFeature, pointsClaimActions } from '~/chat/engine/store/pointFirstClaim';
import { appStore } from '~/chat/engine/store/store';

let unwatch: (() => void) | undefined;

/** What the store knows of the user before is forgotten. */
function followAccount(): void {
  if (!isPresentIdentity(appStore.getState().pointFirstClaim.scopeKey))
    appStore.dispatch(pointsClaimActions.pointsClaimScopeChanged(getAccountScope().identity));
}

/** For the screens that know whether the user has a watchlist entry, or a holding, by now. */
export function setPointsClaimContent(feature: PointsClaimFeature, hasContent: boolean): void {
  unwatch ??= watchAccount(followAccount);
  followAccount();
  appStore.dispatch(pointsClaimActions.setPointsClaimContent({ feature, hasContent }));
}
