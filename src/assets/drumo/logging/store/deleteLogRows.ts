/*
 * Deletes log records by run, age, number or size, inside a transaction that the caller has
 * opened. `enforceLimits` applies the limits one after another, each to what the one before has
 * left. After deleting single records it has `countRuns` work out the totals of the runs again,
 * while `deleteRuns` removes a run together with its records and needs no such count.
 */
import type { LogRun, LogTables } from './LogDatabase';
import { stepOf, type LogRetention } from './retention';

/** In steps, so that no list of keys grows very long. */
async function deleteInSteps(
  { records }: LogTables,
  readKeys: (most: number) => Promise<string[]>,
  count: number,
  retention: LogRetention,
): Promise<void> {
  const step = stepOf(retention);
  // A count of 5 with steps of 2 reads 2, 2 and 1 keys. Zero or less deletes nothing, and
  // `Infinity` goes on until no key is left.
  for (let left = count; left > 0; left -= step) {
    // Read afresh each time: the keys of the last step are gone, so the same query gives the next
    // ones.
    const keys = await readKeys(Math.min(left, step));
    if (keys.length === 0) return;
    await Promise.all(keys.map((key) => records.delete(key)));
  }
}

/** So many records, whichever run they belong to. */
export const deleteOldest = (tables: LogTables, count: number, retention: LogRetention): Promise<void> =>
  deleteInSteps(tables, (most) => tables.records.index('time').getAllKeys(null, most), count, retention);

export async function deleteRuns(
  tables: LogTables,
  logRunIds: string[],
  retention: LogRetention = {},
): Promise<void> {
  const recordsOf = tables.records.index('logRunId');
  for (const id of logRunIds) {
    await deleteInSteps(tables, (most) => recordsOf.getAllKeys(id, most), Infinity, retention);
    await tables.logRuns.delete(id);
  }
}

/** First whole runs that are old or too many, then the oldest records. */
export async function enforceLimits(tables: LogTables, retention: LogRetention): Promise<void> {
  // Zero turns off the limits on age and runs, but is a real limit for records and bytes, where it
  // deletes everything. Those two are off when negative.
  const { logMaxAgeMs = 0, logMaxRuns = 0, logMaxRecords = -1, logMaxBytes = -1 } = retention;
  const { logRuns, records } = tables;
  // The index rises by time, so reversed the newest run has place 0, and `logMaxRuns` of 1 keeps
  // just that one.
  const runs = (await logRuns.index('updatedAt').getAll()).reverse();
  const outdated = runs.filter(
    ({ updatedAt }, place) =>
      (logMaxAgeMs > 0 && updatedAt < Date.now() - logMaxAgeMs) || (logMaxRuns > 0 && place >= logMaxRuns),
  );
  await deleteRuns(
    tables,
    outdated.map(({ logRunId }) => logRunId),
    retention,
  );
  if (logMaxRecords >= 0) {
    // Negative when there are fewer records than allowed, and then nothing is deleted.
    await deleteOldest(tables, (await records.count()) - logMaxRecords, retention);
    await countRuns(tables);
  }
  if (logMaxBytes >= 0) {
    await deleteFirstBytes(tables, logMaxBytes, retention);
    await countRuns(tables);
  }
}

/** In the order in which they were written, until the rest fits. */
async function deleteFirstBytes(
  { logRuns, records }: LogTables,
  most: number,
  retention: LogRetention,
): Promise<void> {
  // Taken from the totals of the runs, so that no record is read while the log is within the
  // limit.
  let left = (await logRuns.getAll()).reduce((sum, { approxBytes }) => sum + approxBytes, 0);
  while (left > most) {
    const rows = await records.index('seq').getAll(null, stepOf(retention));
    if (rows.length === 0) return;
    for (const { recordKey, approxBytes } of rows) {
      // Checked before each row, not once a step. With 100 bytes, 50 allowed and rows of 30, it
      // goes 100, 70, 40 and stops after two.
      if (left <= most) return;
      await records.delete(recordKey);
      left -= approxBytes;
    }
  }
}

/** Counts what each run still holds. One that is empty goes. */
async function countRuns({ logRuns, records }: LogTables): Promise<void> {
  const runs = new Map<string, LogRun>();
  for (const run of await logRuns.getAll())
    runs.set(run.logRunId, { ...run, updatedAt: 0, totalRecords: 0, approxBytes: 0 });
  for (let cursor = await records.openCursor(); cursor; cursor = await cursor.continue()) {
    const { logRunId, time, approxBytes } = cursor.value;
    const run = runs.get(logRunId);
    // A record whose run has no entry is passed over; no run is made up for it.
    if (!run) continue;
    run.updatedAt = Math.max(run.updatedAt, time);
    run.totalRecords += 1;
    run.approxBytes += approxBytes;
  }
  await Promise.all(
    Array.from(runs.values(), (run) =>
      run.totalRecords > 0 ? logRuns.put(run) : logRuns.delete(run.logRunId),
    ),
  );
}
