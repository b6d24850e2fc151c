/*
 * Types the state as two slices, `a2a` and `app`, and reduces the store to reading, dispatching
 * and subscribing.
 */
import type { A2AState } from './A2AState';
import type { AppState } from './appSlice';

export interface ConversationState {
  a2a: A2AState;
  app: AppState;
}

/** What the engine needs of the store. */
export interface ConversationStore {
  getState: () => ConversationState;
  dispatch: (action: { type: string; payload?: unknown }) => unknown;
  subscribe: (listener: () => void) => () => void;
}
