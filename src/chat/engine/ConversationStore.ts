import type { A2AState } from './A2AState';
import type { AppState } from './appSlice';

/** What the engine needs of the store. */
export interface ConversationStore {
  getState: () => { a2a: A2AState; app: AppState };
  dispatch: (action: { type: string; payload?: unknown }) => unknown;
  subscribe: (listener: () => void) => () => void;
}
