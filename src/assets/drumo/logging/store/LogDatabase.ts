import { deleteDB, openDB, type DBSchema, type IDBPDatabase, type IDBPObjectStore } from 'idb';
import type { LogLevel, LogRecord } from '../LogRecord';

/** What one store has written; a worker has several, since each kind of record has a store of its own. */
export interface LogRun {
  logRunId: string;
  createdAt: number;
  /** Time of its latest record. */
  updatedAt: number;
  totalRecords: number;
  /** Written since the run was last cleaned up for its size. */
  approxBytes: number;
}

/** A record with what it is searched by. */
export interface LogRow extends TraceIds {
  recordKey: string;
  logRunId: string;
  /** Counted over all runs. */
  seq: number;
  time: number;
  level: LogLevel;
  app: string;
  runtime: string;
  ownership: string;
  scope: string;
  message: string;
  approxBytes: number;
  record: LogRecord;
}

/** Copied from a record's data, where they are given. */
export interface TraceIds {
  requestId?: string;
  drumoRequestId?: string;
  hqformatRequestId?: string;
  upstreamRequestId?: string;
  sqlHash?: string;
  subId?: string | number;
  sequenceId?: string | number;
}

interface Schema extends DBSchema {
  logRuns: { key: string; value: LogRun; indexes: { createdAt: number; updatedAt: number } };
  records: {
    key: string;
    value: LogRow;
    indexes: Record<(typeof RECORD_INDEXES)[number], string | number> &
      Record<'[logRunId+time]' | '[logRunId+seq]', [string, number]>;
  };
}

const RECORD_INDEXES = [
  'logRunId',
  'seq',
  'time',
  'level',
  'app',
  'runtime',
  'requestId',
  'subId',
  'sqlHash',
] as const;

type Names = ('logRuns' | 'records')[];
type Table<Name extends Names[number], Mode extends IDBTransactionMode> = IDBPObjectStore<
  Schema,
  Names,
  Name,
  Mode
>;

export interface LogTables<Mode extends IDBTransactionMode = 'readwrite'> {
  logRuns: Table<'logRuns', Mode>;
  records: Table<'records', Mode>;
}

class BrowserLogDatabaseUnavailableError extends Error {
  override name = 'BrowserLogDatabaseUnavailableError';
}

/** Several workers and pages write into the same database. It is opened when needed, and again after it was closed. */
export class LogDatabase {
  private opened: Promise<IDBPDatabase<Schema>> | undefined;

  constructor(private readonly name: string) {}

  /**
   * Does all of the work or nothing. The work may wait for requests of its tables only: at any other wait the transaction
   * ends.
   */
  async run<Mode extends 'readonly' | 'readwrite', Result>(
    mode: Mode,
    work: (tables: LogTables<Mode>) => Promise<Result>,
  ): Promise<Result> {
    const opened = (this.opened ??= this.open());
    const database = await opened.catch((error) => {
      if (this.opened === opened) this.opened = undefined;
      throw error;
    });
    const transaction = database.transaction<Names, Mode>(['logRuns', 'records'], mode);
    const done = transaction.done.catch(() => {});
    try {
      const result = await work({
        logRuns: transaction.objectStore('logRuns'),
        records: transaction.objectStore('records'),
      });
      await transaction.done;
      return result;
    } catch (error) {
      try {
        transaction.abort();
      } catch {
        // It has ended already.
      }
      await done;
      // A request that was taken along only says that it was aborted.
      throw transaction.error ?? error;
    }
  }

  /** The next `run` opens it again. */
  close(): void {
    void this.opened?.then(
      (database) => database.close(),
      () => {},
    );
    this.opened = undefined;
  }

  async delete(): Promise<void> {
    this.close();
    await deleteDB(this.name);
  }

  private async open(): Promise<IDBPDatabase<Schema>> {
    // Some web views have none, and some throw when it is looked at.
    if (typeof indexedDB === 'undefined' || !indexedDB)
      throw new BrowserLogDatabaseUnavailableError('The browser log needs indexedDB');
    return openDB<Schema>(this.name, 1, {
      upgrade(database) {
        const logRuns = database.createObjectStore('logRuns', { keyPath: 'logRunId' });
        logRuns.createIndex('createdAt', 'createdAt');
        logRuns.createIndex('updatedAt', 'updatedAt');
        const records = database.createObjectStore('records', { keyPath: 'recordKey' });
        for (const name of RECORD_INDEXES) records.createIndex(name, name);
        records.createIndex('[logRunId+time]', ['logRunId', 'time']);
        records.createIndex('[logRunId+seq]', ['logRunId', 'seq']);
      },
      // Whoever wants to delete the database would wait for us for ever.
      blocking: () => this.close(),
      terminated: () => this.close(),
    });
  }
}
