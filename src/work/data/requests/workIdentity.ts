import { watchAccount } from '~/app/net/accountScope';

/** Everything that the work area starts belongs to one of these, and ends with it. */
export interface WorkIdentitySnapshot {
  readonly generation: number;
  readonly signal: AbortSignal;
}

let controller = new AbortController();
let current: WorkIdentitySnapshot = { generation: 0, signal: controller.signal };
const listeners = new Set<() => void>();

/** The signal aborts when another user takes over: whatever this one's work has started ends. */
export const currentWorkIdentity = (): WorkIdentitySnapshot => current;

export function resetWorkIdentity(): void {
  controller.abort();
  controller = new AbortController();
  current = { generation: current.generation + 1, signal: controller.signal };
  for (const listener of listeners) listener();
}

export function subscribeWorkIdentity(listener: () => void): () => void {
  listeners.add(listener);
  return () => {
    listeners.delete(listener);
  };
}

/** For every wait: what comes back too late fails here instead of reaching the next user. */
export function assertWorkIdentity({ generation, signal }: WorkIdentitySnapshot): void {
  if (generation !== current.generation || signal.aborted)
    throw new DOMException('Work 用户身份已变化', 'AbortError');
}

watchAccount((change) => change === 'user' && resetWorkIdentity());
