import { getUserId } from '~/app/host/hostUser';
import { userKey } from '~/app/net/userKey';
import { appStore } from '~/chat/engine/store/store';
import { newbieActions, type RewardSource } from '~/chat/engine/store/newbieIdentity';
import { getNewbiePopup, reportHasChatTask } from './onboardingApi';

/** Kept on the device for each user: nobody waits every morning to hear that he is no newcomer, or is rewarded twice. */
const TASK_KEY = 'orvex_newbie_task_done';
const REWARD_KEY = 'orvex_newbie_rewarded';
type Note = typeof TASK_KEY | typeof REWARD_KEY;

function isNoted(key: Note): boolean {
  try {
    return localStorage.getItem(userKey(key, getUserId())) === '1';
  } catch {
    return false;
  }
}

function note(key: Note): void {
  try {
    localStorage.setItem(userKey(key, getUserId()), '1');
  } catch {
    // Without storage the service is asked again.
  }
}

const { dispatch } = appStore;

/** Whom the store tells about. */
let knownUser: string | undefined;

/** Finds out whether the user is a newcomer and which guide he gets. */
export async function fetchNewbieIdentity(): Promise<void> {
  const userId = getUserId();
  if (userId === knownUser) return;
  knownUser = userId;
  const isKnown = isNoted(TASK_KEY);
  dispatch(newbieActions.userChanged(isKnown ? 'ready' : 'loading'));
  if (isKnown) return;
  const { hasChatTask, testGroup } = await getNewbiePopup().catch(() => ({
    hasChatTask: false,
    testGroup: null,
  }));
  if (getUserId() !== userId) return;
  if (hasChatTask) note(TASK_KEY);
  dispatch(newbieActions.identityFound(hasChatTask ? null : testGroup));
}

/** The user has asked something, or doesn't want the guide: it never comes back. */
export function completeNewbieTask(): void {
  note(TASK_KEY);
  dispatch(newbieActions.markHasChatTask());
  // The device remembers it, too.
  reportHasChatTask().catch(() => undefined);
}

/** A newcomer has begun his first work; the reward comes when it is done, once in his life. */
export function beginNewbieTask(source: RewardSource): void {
  completeNewbieTask();
  if (isNoted(REWARD_KEY)) return;
  note(REWARD_KEY);
  dispatch(newbieActions.markRewardPending(source));
}
