import { skillCatalogRevision } from './skillCatalogEvents';

/** A change of the user's skills outdates the reads that are under way: they begin again. */
export async function readDespiteChanges<Result>(
  read: () => Promise<Result>,
  signal: AbortSignal,
): Promise<{ result: Result; revision: number }> {
  for (;;) {
    const revision = skillCatalogRevision();
    try {
      return { result: await read(), revision };
    } catch (error) {
      if (signal.aborted || revision === skillCatalogRevision()) throw error;
    }
  }
}
