import { BatchHttpTransport } from './BatchHttpTransport';
import type { LogRecord, LogTransport } from './LogRecord';
import { isRecord } from './logSettings';
import { isRelayed, LogUploadTransport, type LogApp } from './LogUploadTransport';
import { ownershipOf, type LogOwnership } from './sharedLogRelays';
import { BrowserLogTransport } from './store/BrowserLogTransport';
import { UPLOAD_LIMIT_NAMES } from './uploadLimits';

/**
 * Keeps the records of one app where the page has chosen: in the browser's database, at an endpoint, or nowhere. Without
 * a choice they are uploaded.
 */
export class LogStorageTransport implements LogTransport {
  private readonly upload: LogUploadTransport;
  private readonly sinks = new Map<string, LogTransport | undefined>();

  constructor(private readonly app: LogApp) {
    this.upload = new LogUploadTransport(app);
  }

  async send(record: LogRecord): Promise<void> {
    const selection = globalThis.__WEB_DATA_CLIENT_LOG_STORAGE_CONFIG__;
    if (!isRecord(selection)) return this.upload.send(record);
    const isUpload = selection.sink === 'endpoint';
    if (isUpload && isRelayed(this.app, record)) return undefined;
    const ownership = isUpload ? 'page' : ownershipOf(record);
    const key = JSON.stringify([selection, ownership]);
    if (!this.sinks.has(key)) {
      const sink = this.createSink(selection, ownership);
      // Only the market-data worker goes back to an earlier sink when the page chooses it again.
      if (this.app !== 'drumo') this.sinks.clear();
      this.sinks.set(key, sink);
    }
    return this.sinks.get(key)?.send(record);
  }

  private createSink(selection: Record<string, unknown>, ownership: LogOwnership): LogTransport | undefined {
    const { app } = this;
    const { sink } = selection;
    const optionsOf = (name: string) => (isRecord(selection[name]) ? selection[name] : {});
    switch (sink) {
      case 'off':
        return undefined;
      case 'endpoint':
        return createUpload(app, optionsOf('endpoint'));
      case 'indexeddb':
        return new BrowserLogTransport({ ...optionsOf('indexedDB'), app, ownership });
      default:
        throw new Error(`Unsupported log storage sink: ${sink}`);
    }
  }
}

/** These switch something off with a 0; any other limit of 0 is none. */
const MAY_BE_ZERO = ['maxRetryRecords', 'maxRetryBytes', 'flushIntervalMs'];

function createUpload(app: LogApp, options: Record<string, unknown>): LogTransport | undefined {
  const { endpoint, token } = options;
  if (typeof endpoint !== 'string' || !endpoint) return undefined;
  const limits = UPLOAD_LIMIT_NAMES.filter(
    (name) => Number(options[name]) > 0 || (options[name] === 0 && MAY_BE_ZERO.includes(name)),
  );
  return new BatchHttpTransport({
    ...Object.fromEntries(limits.map((name) => [name, Number(options[name])])),
    app,
    endpoint,
    token: typeof token === 'string' ? token : undefined,
  });
}
