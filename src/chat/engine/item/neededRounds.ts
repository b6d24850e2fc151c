import { createViewStore } from '~/app/base/createViewStore';

const NONE: ReadonlySet<string> = new Set();

/** The tasks whose rounds somebody is copying from the list. */
export const neededRounds = createViewStore({ taskIds: NONE });

/**
 * Long conversations draw their rounds bit by bit, and empty those far from the reader. These are drawn without a pause, and
 * stay, until the returned function is called.
 */
export function needRounds(ids: readonly string[]): () => void {
  const taskIds = new Set(ids);
  neededRounds.update({ taskIds });
  return () => {
    if (neededRounds.get().taskIds === taskIds) neededRounds.update({ taskIds: NONE });
  };
}
