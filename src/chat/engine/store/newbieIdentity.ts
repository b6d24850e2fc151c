import { plainSlice } from './plainSlice';

/** The guide that a newcomer gets; none for everybody else. */
export type TestGroup = 'A' | 'B' | null;

/** "realtime": a question that was asked; "pregenerated": an answer that stood ready. */
export type RewardSource = 'realtime' | 'pregenerated';

/** Whether the user is a newcomer, and what he still has to be told about his reward. */
export interface NewbieIdentity {
  /** Ready also when the service couldn't tell: nobody waits for a guide. */
  status: 'idle' | 'loading' | 'ready';
  isAbTestUser: boolean;
  abGroup: TestGroup;
  /** The user has asked his first question on this page: whatever the service answers now is old. */
  locallyCompleted: boolean;
  /** To be announced when the running answer ends. */
  rewardPending: boolean;
  rewardSource: RewardSource | null;
}

const initialState: NewbieIdentity = {
  status: 'idle',
  isAbTestUser: false,
  abGroup: null,
  locallyCompleted: false,
  rewardPending: false,
  rewardSource: null,
};

const newbieIdentity = plainSlice<NewbieIdentity>()('newbieIdentity', {
  /** Nothing of the user before him counts any more. */
  userChanged: (_state, status: 'loading' | 'ready') => ({ ...initialState, status }),
  identityFound: (state, abGroup: TestGroup) =>
    state.locallyCompleted ? state : { ...state, status: 'ready', isAbTestUser: !!abGroup, abGroup },
  markHasChatTask: (state) => ({
    ...state,
    locallyCompleted: true,
    status: 'ready',
    isAbTestUser: false,
    abGroup: null,
  }),
  markRewardPending: (state, rewardSource: RewardSource) => ({ ...state, rewardPending: true, rewardSource }),
  clearRewardPending: (state) => ({ ...state, rewardPending: false, rewardSource: null }),
  resetNewbieIdentity: () => initialState,
});

export const newbieActions = newbieIdentity.actions;

export const newbieIdentityReducer = newbieIdentity.reducerFrom(initialState);
