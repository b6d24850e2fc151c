/*
 * Appends batches of log records to a browser database, keeps them within limits, and reads,
 * exports or clears them. Each operation on rows runs in a single transaction of `LogDatabase`, so
 * numbers, rows and the totals of the run change together or not at all. What `appendPayload`
 * returns is meant for `cleanupAfterAppend`, which decides by it whether the database needs a
 * look. Each instance writes under one run id, while queries, summaries and record limits cover
 * all runs in the database.
 */
import { LogDatabase, type LogRow, type LogRun, type LogTables } from './LogDatabase';
import { deleteOldest, deleteRuns, enforceLimits } from './deleteLogRows';
import { exportLogRows, type LogExport } from './exportLogRows';
import { logRows, type LogPayload } from './logRows';
import { queryLogRows, type LogSelector } from './queryLogRows';
import {
  byteWatermark,
  emergencyCleanup,
  regularCleanup,
  type Cleanup,
  type LogRetention,
} from './retention';

export interface LogStoreOptions {
  logDatabaseName?: string;
  /** Goes on with an earlier run, or with that of another store. */
  logRunId?: string;
}

/**
 * What an append changed, and the bytes of the whole run after it. `appendedApproxBytes` is
 * negative when a batch is replaced by a smaller one.
 */
interface Appended {
  appendedRecords: number;
  appendedApproxBytes: number;
  logRunApproxBytes: number;
}

/** The log that workers keep in the browser: written there, and read by whoever opens the same database. */
export class BrowserLogStore {
  private readonly logRunId: string;
  private readonly database: LogDatabase;
  private batchCount = 0;

  constructor({ logDatabaseName, logRunId }: LogStoreOptions = {}) {
    // With `||`, an empty name or id falls back as well, not only a missing one.
    this.database = new LogDatabase(logDatabaseName || 'webdataclient-log');
    this.logRunId = logRunId || `wdc-log-${Date.now()}-${randomText()}`;
  }

  getLogRunId(): string {
    return this.logRunId;
  }

  /** A batch that comes again takes the place of its earlier self. */
  async appendPayload(payload: LogPayload, batchId = `generated-${++this.batchCount}`): Promise<Appended> {
    if (payload.records.length === 0)
      return { appendedRecords: 0, appendedApproxBytes: 0, logRunApproxBytes: 0 };
    const rows = logRows(this.logRunId, payload, batchId);
    return this.database.run('readwrite', async ({ logRuns, records }) => {
      // All requests are made at once, and nothing else is waited for, since the transaction would
      // end. `earlier` keeps the order of `rows`: the same index means the same record key.
      const [run, last, ...earlier] = await Promise.all([
        logRuns.get(this.logRunId),
        // Read in here, so that no two records get the same number.
        records.index('seq').openKeyCursor(null, 'prev'),
        ...rows.map(({ recordKey }) => records.get(recordKey)),
      ]);
      // The cursor runs backwards and so starts at the highest number of all runs; an empty table
      // gives 0.
      let seq = Number(last?.key ?? 0);
      // A known record keeps its number and only a new one takes the next. If 4 is the highest, a
      // batch of a known record with number 1 and a new one gets 1 and 5.
      const numbered = rows.map((row, index): LogRow => ({ ...row, seq: earlier[index]?.seq ?? (seq += 1) }));
      const appendedRecords = earlier.filter((row) => !row).length;
      // Only the difference counts for a replaced record: 300 bytes in place of 200 add 100.
      const appendedApproxBytes = rows.reduce(
        (sum, { approxBytes }, index) => sum + approxBytes - (earlier[index]?.approxBytes ?? 0),
        0,
      );
      // The run is missing before its first batch, and also after it was cleared or deleted by a
      // cleanup; it then starts anew.
      const grown = grownRun(run ?? newRun(this.logRunId), rows, appendedRecords, appendedApproxBytes);
      await Promise.all([...numbered.map((row) => records.put(row)), logRuns.put(grown)]);
      return { appendedRecords, appendedApproxBytes, logRunApproxBytes: grown.approxBytes };
    });
  }

  /** Keeps the store within its limits. Most records pass without a look at it. */
  async cleanupAfterAppend({ logRunApproxBytes }: Appended, retention: LogRetention = {}): Promise<void> {
    // The bytes of the run are known from the append, but the number of records must be counted in
    // the database. A limit on records therefore rules out the short way.
    if (retention.logMaxRecords === undefined && logRunApproxBytes < byteWatermark(retention)) return;
    await this.clean(retention, (total, runBytes) => regularCleanup(total, runBytes, retention));
  }

  /** Makes room on a device that has none left. */
  enforceEmergencyRetention(retention: LogRetention = {}): Promise<void> {
    return this.clean(retention, emergencyCleanup);
  }

  enforceRetention(retention: LogRetention): Promise<void> {
    return this.database.run('readwrite', (tables) => enforceLimits(tables, retention));
  }

  getSummary(): Promise<{
    logRunCount: number;
    recordCount: number;
    approxBytes: number;
    logRuns: LogRun[];
  }> {
    return this.database.run('readonly', async ({ logRuns, records }) => {
      const [runs, recordCount] = await Promise.all([logRuns.index('createdAt').getAll(), records.count()]);
      // Runs start again from 0 bytes after a cleanup for size, so this sum can be less than what
      // the store holds.
      const approxBytes = runs.reduce((sum, run) => sum + run.approxBytes, 0);
      return { logRunCount: runs.length, recordCount, approxBytes, logRuns: runs };
    });
  }

  queryRows(selector: LogSelector = {}): Promise<LogRow[]> {
    return this.database.run('readonly', ({ records }) => queryLogRows(records, selector));
  }

  async exportLogs(selector: LogSelector & { logChunkBytes?: number } = {}): Promise<LogExport> {
    return exportLogRows(await this.queryRows(selector), selector);
  }

  /** These runs, or everything. */
  clear({ logRunIds = [] }: { logRunIds?: string[] } = {}): Promise<void> {
    return this.database.run('readwrite', async (tables) => {
      // An empty list counts as no list: it clears both tables.
      if (logRunIds.length > 0) await deleteRuns(tables, logRunIds);
      else await Promise.all([tables.logRuns.clear(), tables.records.clear()]);
    });
  }

  close(): void {
    this.database.close();
  }

  deleteDatabase(): Promise<void> {
    return this.database.delete();
  }

  /** Decided and done at one go: two that come together would otherwise delete twice. */
  private clean(
    retention: LogRetention,
    decide: (total: number, runBytes: number) => Cleanup | undefined,
  ): Promise<void> {
    return this.database.run('readwrite', async (tables: LogTables) => {
      const { logRuns, records } = tables;
      const [run, total] = await Promise.all([logRuns.get(this.logRunId), records.count()]);
      // The total covers all runs, the bytes only this one.
      const cleanup = total > 0 ? decide(total, run?.approxBytes ?? 0) : undefined;
      if (!cleanup) return;
      await deleteOldest(tables, cleanup.count, retention);
      if (!cleanup.resetsBytes || !run) return;
      // Counted after the deletion, since the oldest records may or may not have belonged to this
      // run. With the bytes back at 0, the run has to grow anew before its size counts again.
      const totalRecords = await records.index('logRunId').count(this.logRunId);
      await logRuns.put({ ...run, approxBytes: 0, totalRecords });
    });
  }
}

const randomText = () => Math.random().toString(36).slice(2, 10);

const newRun = (logRunId: string): LogRun => ({
  logRunId,
  createdAt: Date.now(),
  updatedAt: 0,
  totalRecords: 0,
  approxBytes: 0,
});

/**
 * A record that comes late doesn't set `updatedAt` back. After a reset to 0 bytes, a smaller
 * replacement would bring the sum below zero, so it stops there.
 */
function grownRun(run: LogRun, rows: Pick<LogRow, 'time'>[], records: number, bytes: number): LogRun {
  return {
    ...run,
    updatedAt: Math.max(run.updatedAt, ...rows.map(({ time }) => time)),
    totalRecords: run.totalRecords + records,
    approxBytes: Math.max(0, run.approxBytes + bytes),
  };
}
