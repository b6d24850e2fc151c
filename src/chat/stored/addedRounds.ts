import { listOf, recordOf } from '~/app/base/records/read';
import { recordOnDevice } from '~/app/net/recordOnDevice';

/** The tasks that came with each conversation that the user has added to his own. */
const added = recordOnDevice<Record<string, string[]>>({
  place: 'orvex-added-rounds',
  read: (stored) =>
    Object.fromEntries(
      Object.entries(recordOf(stored)).map(([id, tasks]) => [id, listOf(tasks).map(String)]),
    ),
});

export const rememberAddedRounds = (contextId: string, taskIds: string[]): void =>
  added.set({ ...added.peek(), [contextId]: taskIds });

export const addedRounds = (contextId: string): readonly string[] => added.peek()?.[contextId] ?? [];
