/*
 * Decides for each log record whether it is uploaded and with which settings. A record that the
 * page takes itself is dropped first. Otherwise the settings are read afresh from the global
 * scope, for the two workers also from the script's address, and become the options of the
 * `BatchHttpTransport` that sends it. Without an endpoint the record is dropped without an error.
 */
import { BatchHttpTransport, type BatchHttpOptions } from './BatchHttpTransport';
import type { LogRecord, LogTransport } from './LogRecord';
import { isRecord, logUrlParameter, parseLogFlag } from './logSettings';
import { isTakenByPage } from './sharedLogRelays';
import { UPLOAD_LIMIT_NAMES, resolveUploadLimits } from './uploadLimits';

export type LogApp = 'drumo' | 'wsclient' | 'hqformat';

/** What a page has asked for isn't uploaded by the worker, too. */
export const isRelayed = (app: LogApp, record: LogRecord): boolean =>
  app === 'hqformat'
    ? parseLogFlag(globalThis.__WEB_DATA_CLIENT_PAGE_LOG_HANDLER_RELAY__)
    : app === 'drumo' && isTakenByPage(record);

/** Uploads the records of one app, with a new uploader whenever the page has changed the settings. */
export class LogUploadTransport implements LogTransport {
  private current: { key: string; transport: BatchHttpTransport } | undefined;

  constructor(private readonly app: LogApp) {}

  async send(record: LogRecord): Promise<void> {
    const { app } = this;
    if (isRelayed(app, record)) return;
    const options = app === 'wsclient' ? gatewayClientUpload() : workerUpload(app);
    if (!options) return;
    const key = JSON.stringify(options);
    // Options are built anew for every record, so they are compared as text; comparing the objects
    // would replace the uploader each time.
    if (this.current?.key !== key) this.current = { key, transport: new BatchHttpTransport(options) };
    await this.current.transport.send(record);
  }
}

/**
 * An empty string counts as unset, so a page can't blank out a value that stands in the address.
 */
const textOr = (setting: unknown, parameter: string) =>
  typeof setting === 'string' && setting ? setting : logUrlParameter(parameter);

function workerUpload(app: LogApp): BatchHttpOptions | undefined {
  const endpoint = textOr(globalThis.__WEB_DATA_CLIENT_LOG_ENDPOINT__, 'wdcLogEndpoint');
  if (!endpoint) return undefined;
  const token = textOr(globalThis.__WEB_DATA_CLIENT_LOG_TOKEN__, 'wdcLogToken');
  return { app, endpoint, token, ...resolveUploadLimits() };
}

/** The gateway client listens to the page's settings alone, and takes its limits as they are. */
function gatewayClientUpload(): BatchHttpOptions | undefined {
  const endpoint = globalThis.__WEB_DATA_CLIENT_LOG_ENDPOINT__;
  const token = globalThis.__WEB_DATA_CLIENT_LOG_TOKEN__;
  const config = globalThis.__WEB_DATA_CLIENT_LOG_TRANSPORT_CONFIG__;
  if (typeof endpoint !== 'string' || !endpoint) return undefined;
  // Limits of '5', 0 and 'x' become 5, 0 and NaN, and the filter below passes on the 5 alone. A
  // missing config turns them all into NaN.
  const limits = UPLOAD_LIMIT_NAMES.map(
    (name) => [name, isRecord(config) ? Number(config[name]) : NaN] as const,
  );
  return {
    app: 'wsclient',
    endpoint,
    token: typeof token === 'string' ? token : undefined,
    ...Object.fromEntries(limits.filter(([, limit]) => Number.isFinite(limit) && limit > 0)),
  };
}
