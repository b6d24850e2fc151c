/** What a store may keep. */
export interface LogRetention {
  /** Of all runs together, as is `logMaxBytes`. */
  logMaxRecords?: number;
  logMaxBytes?: number;
  /** Runs without a new record for this long go. */
  logMaxAgeMs?: number;
  /** The latest runs that stay. */
  logMaxRuns?: number;
  /** How many records are deleted in one step. */
  logCleanupBatchRecords?: number;
}

export interface Cleanup {
  /** How many records go, the oldest first. */
  count: number;
  /** The run's bytes are counted from 0 again. */
  resetsBytes: boolean;
}

const MOST_RUN_BYTES = 33_554_432;
const LARGE_STORE = 1000;
const MOST_OF_SMALL_STORE = 300;
const STEP = 500;

export const stepOf = ({ logCleanupBatchRecords = 0 }: LogRetention): number =>
  Math.floor(logCleanupBatchRecords) > 0 ? Math.floor(logCleanupBatchRecords) : STEP;

/** Half of a large store, or so many records of a small one. */
const share = (total: number, ofSmall: number) => (total > LARGE_STORE ? Math.floor(total / 2) : ofSmall);

const isLimit = (value: unknown): value is number => Number.isFinite(value) && Number(value) >= 0;

/** Bytes from which on a run is cleaned up by itself. */
export const byteWatermark = ({ logMaxBytes }: LogRetention): number =>
  isLimit(logMaxBytes) && logMaxBytes > 0 ? Math.min(logMaxBytes, MOST_RUN_BYTES) : MOST_RUN_BYTES;

/** What goes after a run has grown to `runBytes`. */
export function regularCleanup(
  total: number,
  runBytes: number,
  retention: LogRetention,
): Cleanup | undefined {
  const { logMaxRecords } = retention;
  if (isLimit(logMaxRecords) && total > logMaxRecords)
    return { count: total - logMaxRecords, resetsBytes: false };
  if (runBytes < byteWatermark(retention)) return undefined;
  return { count: share(total, Math.min(MOST_OF_SMALL_STORE, total - 1)), resetsBytes: true };
}

/** What goes when the device has no room left. */
export const emergencyCleanup = (total: number): Cleanup => ({
  count: share(total, total),
  resetsBytes: true,
});
