/*
 * Writes each record as a batch of its own and tidies up after it. When the browser reports that
 * its quota is used up, `send` makes room through the store and tries again; other errors go
 * straight to the caller.
 */
import type { LogRecord, LogTransport } from '../LogRecord';
import { logRuntime } from '../logRuntime';
import type { LogOwnership } from '../sharedLogRelays';
import { BrowserLogStore, type LogStoreOptions } from './BrowserLogStore';
import { joinKey, type LogPayload } from './logRows';
import type { LogRetention } from './retention';

interface BrowserLogOptions extends LogStoreOptions {
  app: string;
  ownership: LogOwnership;
  logRetention?: LogRetention;
}

const MOST_RETRIES = 3;

/** Writes records into the browser's database, under a run of its own. */
export class BrowserLogTransport implements LogTransport {
  private readonly store: BrowserLogStore;
  private sendCount = 0;
  /** Transports that share a run all count from 1. */
  private readonly ownKey: string[];

  constructor(private readonly options: BrowserLogOptions) {
    this.store = new BrowserLogStore(options);
    this.ownKey = options.logRunId ? [Math.random().toString(36).slice(2, 10)] : [];
  }

  async send(record: LogRecord): Promise<void> {
    const { app, ownership } = this.options;
    // The page may well send null.
    const logRetention = this.options.logRetention ?? {};
    const payload: LogPayload = {
      schemaVersion: 1,
      app,
      runtime: logRuntime(),
      ownership,
      records: [record],
    };
    this.sendCount += 1;
    const { schemaVersion, runtime } = payload;
    // Built once, before the loop. If the append succeeded and only the cleanup failed, the next
    // try replaces the record instead of adding it a second time.
    const batchId = joinKey([
      'handler',
      this.sendCount,
      schemaVersion,
      ownership,
      app,
      runtime,
      1,
      ...this.ownKey,
    ]);
    for (let retries = 0; ; retries += 1) {
      try {
        await this.store.cleanupAfterAppend(await this.store.appendPayload(payload, batchId), logRetention);
        return;
      } catch (error) {
        // Checked before making room, so there are at most four tries with three cleanups between
        // them. An error from the cleanup itself isn't caught here and ends `send`.
        if (retries === MOST_RETRIES || !isQuotaError(error)) throw error;
        await this.store.enforceEmergencyRetention(logRetention);
      }
    }
  }
}

/**
 * Goes by the name or, for errors with another name, by the word "quota" in the message.
 */
const isQuotaError = (error: unknown) =>
  error instanceof Error && (error.name === 'QuotaExceededError' || /quota/i.test(error.message));
