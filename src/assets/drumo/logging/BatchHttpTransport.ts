import type { LogRecord, LogTransport } from './LogRecord';
import { logRuntime } from './logRuntime';
import { prepareLogRecord, utf8Length } from './prepareLogRecord';
import { DEFAULT_UPLOAD_LIMITS, type UploadLimits } from './uploadLimits';

export interface BatchHttpOptions extends Partial<UploadLimits> {
  endpoint: string;
  token?: string;
  app: string;
}

/** A prepared record, written once: its text and size serve every body that it goes out in. */
interface Entry {
  json: string;
  bytes: number;
}

/** Posts errors and warnings at once, and gathers the rest. What fails waits for the next flush. */
export class BatchHttpTransport implements LogTransport {
  private readonly options: BatchHttpOptions & UploadLimits;
  private readonly bodyStart: string;
  private queue: Entry[] = [];
  private timer: ReturnType<typeof setTimeout> | undefined;

  constructor(options: BatchHttpOptions) {
    this.options = { ...DEFAULT_UPLOAD_LIMITS, ...options };
    const envelope = JSON.stringify({ schemaVersion: 1, runtime: logRuntime(), app: options.app });
    this.bodyStart = `${envelope.slice(0, -1)},"records":[`;
  }

  async send(record: LogRecord): Promise<void> {
    const entry = this.prepare(record);
    if (record.level === 'error' || record.level === 'warn') return this.postOrRetry([entry]);
    this.queue.push(entry);
    const { maxBatchRecords, maxBatchBytes } = this.options;
    const isFull = this.queue.length >= maxBatchRecords || this.bodyBytes(this.queue) >= maxBatchBytes;
    return isFull ? this.flush() : this.scheduleFlush();
  }

  private scheduleFlush(): void {
    const { flushIntervalMs } = this.options;
    if (this.timer !== undefined || flushIntervalMs === 0) return;
    this.timer = setTimeout(() => void this.flush(), flushIntervalMs);
  }

  /** Posts one batch; what is left goes with the next `send`. */
  private async flush(): Promise<void> {
    clearTimeout(this.timer);
    this.timer = undefined;
    const { maxBatchRecords, maxBatchBytes } = this.options;
    const batch = this.queue.splice(0, this.countWithin(this.queue, maxBatchRecords, maxBatchBytes));
    if (batch.length > 0) await this.postOrRetry(batch);
  }

  private async postOrRetry(batch: Entry[]): Promise<void> {
    try {
      await this.post(batch);
    } catch {
      // Logging the failure would only make more records that can't go out.
      const { maxRetryRecords, maxRetryBytes } = this.options;
      const waiting = [...batch, ...this.queue];
      const kept = maxRetryRecords > 0 && maxRetryBytes > 0;
      this.queue = kept ? waiting.slice(0, this.countWithin(waiting, maxRetryRecords, maxRetryBytes)) : [];
    }
  }

  private async post(batch: Entry[]): Promise<void> {
    const { endpoint, token } = this.options;
    const headers: Record<string, string> = { 'Content-Type': 'application/json' };
    if (token) headers['X-WDC-Log-Token'] = token;
    const body = `${this.bodyStart}${batch.map((entry) => entry.json).join(',')}]}`;
    const response = await fetch(endpoint, { method: 'POST', headers, body });
    if (!response.ok) throw new Error(`BatchHttpTransport upload failed: ${response.status}`);
  }

  private prepare(record: LogRecord): Entry {
    const entryOf = (prepared: object): Entry => {
      const json = JSON.stringify(prepared);
      return { json, bytes: utf8Length(json) };
    };
    return entryOf(prepareLogRecord(record, this.options, (prepared) => this.bodyBytes([entryOf(prepared)])));
  }

  /** Bytes of the request body that carries these records. */
  private bodyBytes(entries: Entry[]): number {
    const commas = Math.max(0, entries.length - 1);
    return entries.reduce((sum, entry) => sum + entry.bytes, utf8Length(this.bodyStart) + 2 + commas);
  }

  /** How many records from the front fit the limits; the first always does. */
  private countWithin(entries: Entry[], maxRecords: number, maxBytes: number): number {
    let count = 1;
    let bytes = this.bodyBytes(entries.slice(0, 1));
    while (count < Math.min(maxRecords, entries.length)) {
      bytes += 1 + entries[count].bytes;
      if (bytes > maxBytes) break;
      count++;
    }
    return count;
  }
}
