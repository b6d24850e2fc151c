/*
 * Tracks, for each of two features, whether its first-time points can be claimed and how a claim
 * is going. A status request runs from claimStatusStart to success or failure, a claim from
 * claimStart to claimSuccess or claimFailure; the requests themselves are made elsewhere, and the
 * reducers only record their outcome. Separately, screens report whether a feature has content.
 * All of it belongs to one account, named by scopeKey.
 */
import { recordOf } from '~/app/base/records/read';
import { plainSlice } from './plainSlice';

/** What brings points once, when somebody first has something there: a watchlist and holdings. */
export type PointsClaimFeature = 'WATCHLIST' | 'POSITION';

interface PointsClaimEntry {
  statusLoaded: boolean;
  statusLoading: boolean;
  statusError: boolean;
  /** Null until the service has said. */
  claimable: boolean | null;
  rewardPoints: number;
  unclaimableReason: string;
  claiming: boolean;
  claimedInSession: boolean;
}

interface PointsClaimContent {
  hasContent: boolean;
  /** A screen has told. */
  loaded: boolean;
}

interface PointFirstClaim {
  entries: Record<PointsClaimFeature, PointsClaimEntry>;
  content: Record<PointsClaimFeature, PointsClaimContent>;
  claimPanelOpen: boolean;
  /** The account that all this is about. */
  scopeKey?: string;
}

/** A service's answer about one feature. */
interface ClaimReply {
  feature: PointsClaimFeature;
  data?: unknown;
}

/**
 * Both features start from this one object, which works because change copies an entry before
 * altering it.
 */
const entry: PointsClaimEntry = {
  statusLoaded: false,
  statusLoading: false,
  statusError: false,
  claimable: null,
  rewardPoints: 0,
  unclaimableReason: '',
  claiming: false,
  claimedInSession: false,
};
const untold: PointsClaimContent = { hasContent: false, loaded: false };

const initialState: PointFirstClaim = {
  entries: { WATCHLIST: entry, POSITION: entry },
  content: { WATCHLIST: untold, POSITION: untold },
  claimPanelOpen: false,
};

const change = (
  state: PointFirstClaim,
  feature: PointsClaimFeature,
  values: Partial<PointsClaimEntry>,
): PointFirstClaim => ({
  ...state,
  entries: { ...state.entries, [feature]: { ...state.entries[feature], ...values } },
});

const pointFirstClaim = plainSlice<PointFirstClaim>()('pointFirstClaim', {
  // Repeating a known answer returns the same state object. A first report of false is still
  // stored, because loaded turns true and tells "empty" from "not told yet".
  setPointsClaimContent(state, told: { feature: PointsClaimFeature; hasContent: boolean }) {
    const { feature, hasContent } = told;
    const known = state.content[feature];
    if (known.loaded && known.hasContent === hasContent) return state;
    return { ...state, content: { ...state.content, [feature]: { hasContent, loaded: true } } };
  },
  // scopeKey goes as well, so the next pointsClaimScopeChanged counts as the first.
  resetPointFirstClaim: () => initialState,
  // The first key keeps what was gathered before the account was known. Each later call starts
  // from initialState, even with an equal key, so dispatch it only on a real change.
  pointsClaimScopeChanged: (state, scopeKey: string) => ({
    ...(state.scopeKey === undefined ? state : initialState),
    scopeKey,
  }),
  claimStatusStart: (state, feature: PointsClaimFeature) => change(state, feature, { statusLoading: true }),
  // The reply is untyped, so each field is converted: rewardPoints "5" becomes 5, and a missing or
  // unreadable number becomes 0.
  claimStatusSuccess(state, { feature, data }: ClaimReply) {
    const { claimable, rewardPoints, unclaimableReason } = recordOf(data);
    return change(state, feature, {
      statusLoading: false,
      statusLoaded: true,
      statusError: false,
      claimable: Boolean(claimable),
      rewardPoints: Number(rewardPoints) || 0,
      unclaimableReason: typeof unclaimableReason === 'string' ? unclaimableReason : '',
    });
  },
  // statusLoaded means that the request has ended, not that the answer is known; here claimable
  // goes back to null.
  claimStatusFailure: (state, feature: PointsClaimFeature) =>
    change(state, feature, { statusLoading: false, statusLoaded: true, statusError: true, claimable: null }),
  claimStart: (state, feature: PointsClaimFeature) => change(state, feature, { claiming: true }),
  // The points named in the claim's reply win. If they are missing or 0, those from the status
  // stay: with 20 stored and an empty reply, 20 remains.
  claimSuccess: (state, { feature, data }: ClaimReply) =>
    change(state, feature, {
      claiming: false,
      claimable: false,
      statusLoaded: true,
      statusError: false,
      claimedInSession: true,
      rewardPoints: Number(recordOf(data).rewardPoints) || state.entries[feature].rewardPoints,
    }),
  // claimable is left as it was, so a failed claim doesn't use up the offer.
  claimFailure: (state, feature: PointsClaimFeature) => change(state, feature, { claiming: false }),
  openPointsClaimPanel: (state) => ({ ...state, claimPanelOpen: true }),
  closePointsClaimPanel: (state) => ({ ...state, claimPanelOpen: false }),
});

export const pointsClaimActions = pointFirstClaim.actions;

export const pointFirstClaimReducer = pointFirstClaim.reducerFrom(initialState);
