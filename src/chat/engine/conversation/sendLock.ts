import type { A2AState } from '../store/A2AState';
import { isAnswerAwaited } from './QAItem';

/** An answer of this conversation is still to come, or its stop isn't confirmed yet. */
export const hasActiveQuestion = ({
  qaList,
  contextId,
}: {
  qaList?: A2AState['qaList'];
  contextId?: string;
}): boolean =>
  !!qaList?.some(
    (item) =>
      (!item.itemContextId || item.itemContextId === contextId) &&
      (isAnswerAwaited(item) || !!item.cancelPending),
  );

/** Something is still to be done in this conversation. */
export const isBusy = (state: A2AState): boolean =>
  state.chatLoading || hasActiveQuestion(state) || state.qaList.some((item) => !item.init);

/** One question at a time per conversation and partner. */
const lockKey = ({ contextId, activeSubAgent, qaContextInfo }: A2AState): string =>
  JSON.stringify([contextId, activeSubAgent || qaContextInfo.expertMeta?.canonicalName || '']);

interface LockableStore {
  getState: () => { a2a: A2AState };
}

export interface SendLock {
  /** False once the conversation, its partner or its being busy have changed: the send is off. */
  isCurrent: () => boolean;
  release: () => void;
}

const locksByStore = new WeakMap<LockableStore, Map<string, SendLock>>();

/**
 * Held across the checks before a send, and released in every outcome. From then on the new item itself keeps further
 * questions out.
 */
export function acquireSendLock(
  store: LockableStore,
  selectState: (state: { a2a: A2AState }) => A2AState = (state) => state.a2a,
): SendLock | undefined {
  const read = () => selectState(store.getState());
  const locks = locksByStore.get(store) ?? new Map<string, SendLock>();
  locksByStore.set(store, locks);
  const key = lockKey(read());
  if (locks.has(key) || isBusy(read())) return undefined;
  const lock: SendLock = {
    isCurrent: () => lockKey(read()) === key && locks.get(key) === lock && !isBusy(read()),
    release: () => {
      if (locks.get(key) === lock) locks.delete(key);
    },
  };
  locks.set(key, lock);
  return lock;
}
