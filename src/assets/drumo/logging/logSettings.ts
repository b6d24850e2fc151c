// The settings stand on the worker's global scope, where a host's own tools find them too. Whatever reads
// them takes them as outside data.
declare global {
  var __WEB_DATA_CLIENT_LOG_LEVEL__: unknown;
  var __WEB_DATA_CLIENT_LOG_DIAGNOSTIC__: unknown;
  var __WEB_DATA_CLIENT_LOG_DETAIL_DATA__: unknown;
  var __WEB_DATA_CLIENT_LOG_POLICY__: unknown;
  var __WEB_DATA_CLIENT_LOG_ENDPOINT__: unknown;
  var __WEB_DATA_CLIENT_LOG_TOKEN__: unknown;
  var __WEB_DATA_CLIENT_LOG_TRANSPORT_CONFIG__: unknown;
  var __WEB_DATA_CLIENT_LOG_STORAGE_CONFIG__: unknown;
  var __WEB_DATA_CLIENT_LOG_SLOW_QUERY_MS__: unknown;
  var __WEB_DATA_CLIENT_LOG_SLOW_FORMAT_MS__: unknown;
  var __WEB_DATA_CLIENT_PAGE_LOG_HANDLER_RELAY__: unknown;
}

let address = { search: '', parameters: new URLSearchParams() };

/** A parameter of the worker script's own address, where the page-side library may put settings. */
export function logUrlParameter(name: string): string | undefined {
  const search = typeof location === 'undefined' ? '' : location.search;
  if (search !== address.search) address = { search, parameters: new URLSearchParams(search) };
  return address.parameters.get(name) ?? undefined;
}

export function isRecord(value: unknown): value is Record<string, unknown> {
  return typeof value === 'object' && value !== null;
}

export function parseLogFlag(value: unknown): boolean {
  if (typeof value === 'string') return ['1', 'true', 'yes', 'on'].includes(value.trim().toLowerCase());
  return value === true || (typeof value === 'number' && value !== 0);
}

/** Bits of the detail mode: records of server traffic, and of formatting. */
export const SERVER_DETAIL = 1;
export const FORMAT_DETAIL = 2;

const DETAIL_WORDS = new Map([
  ['server', SERVER_DETAIL],
  ['format', FORMAT_DETAIL],
  ['all', SERVER_DETAIL | FORMAT_DETAIL],
]);

export function parseDetailMode(value: unknown): number {
  const word = typeof value === 'string' ? DETAIL_WORDS.get(value.trim().toLowerCase()) : undefined;
  return word ?? clampLogInt(value, 0, 0, 3);
}

/** The value as a whole number between the limits, or the fallback when it is no finite number. */
export function clampLogInt<Fallback>(
  value: unknown,
  fallback: Fallback,
  min: number,
  max: number,
): number | Fallback {
  const number = value === undefined || value === null ? NaN : Number(value);
  return Number.isFinite(number) ? Math.min(max, Math.max(min, Math.floor(number))) : fallback;
}
