import { isLogLevel } from './LogRecord';
import { clampSlowMs } from './logPolicy';
import { isRecord } from './logSettings';
import { UPLOAD_LIMIT_NAMES } from './uploadLimits';

/** Takes over the log settings that travel with a page's request. Members of a wrong type are ignored. */
export function applyLogConfig(config: unknown): void {
  if (!isRecord(config)) return;

  const slowQueryMs = clampSlowMs(config.slowQueryMs, undefined);
  if (slowQueryMs !== undefined) globalThis.__WEB_DATA_CLIENT_LOG_SLOW_QUERY_MS__ = slowQueryMs;
  const slowFormatMs = clampSlowMs(config.slowFormatMs, undefined);
  if (slowFormatMs !== undefined) globalThis.__WEB_DATA_CLIENT_LOG_SLOW_FORMAT_MS__ = slowFormatMs;

  if (typeof config.logEndpoint === 'string') {
    globalThis.__WEB_DATA_CLIENT_LOG_ENDPOINT__ = config.logEndpoint;
  }
  if (typeof config.logToken === 'string') globalThis.__WEB_DATA_CLIENT_LOG_TOKEN__ = config.logToken;
  if (typeof config.diagnostic === 'boolean') {
    globalThis.__WEB_DATA_CLIENT_LOG_DIAGNOSTIC__ = config.diagnostic;
  }
  if (typeof config.detailData === 'number') {
    globalThis.__WEB_DATA_CLIENT_LOG_DETAIL_DATA__ = config.detailData;
  }
  if (typeof config.pageLogHandlerRelay === 'boolean') {
    globalThis.__WEB_DATA_CLIENT_PAGE_LOG_HANDLER_RELAY__ = config.pageLogHandlerRelay;
  }
  if (isRecord(config.logPolicy)) globalThis.__WEB_DATA_CLIENT_LOG_POLICY__ = config.logPolicy;

  // A level that is there but unknown takes the earlier one back.
  if ('level' in config) {
    globalThis.__WEB_DATA_CLIENT_LOG_LEVEL__ = isLogLevel(config.level) ? config.level : undefined;
  }

  if (globalThis.IS_LATER_BUILD && 'selectedLogStorage' in config) {
    const { selectedLogStorage } = config;
    globalThis.__WEB_DATA_CLIENT_LOG_STORAGE_CONFIG__ = isRecord(selectedLogStorage)
      ? selectedLogStorage
      : undefined;
  }

  // The limits are replaced together: one that isn't named any more returns to its default.
  const limits = UPLOAD_LIMIT_NAMES.filter((name) => Number.isFinite(config[name]));
  if (limits.length > 0) {
    globalThis.__WEB_DATA_CLIENT_LOG_TRANSPORT_CONFIG__ = Object.fromEntries(
      limits.map((name) => [name, config[name]]),
    );
  }
}
