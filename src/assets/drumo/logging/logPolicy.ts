import { type LogLevel, isLogLevel } from './LogRecord';
import {
  FORMAT_DETAIL,
  SERVER_DETAIL,
  clampLogInt,
  isRecord,
  logUrlParameter,
  parseDetailMode,
  parseLogFlag,
} from './logSettings';

// Read afresh at every call: a page may change the settings with any request.

/** The policy that the host app fills in; it outranks every other source. */
function nativePolicy(): Record<string, unknown> | undefined {
  const policy = globalThis.__WEB_DATA_CLIENT_LOG_POLICY__;
  return isRecord(policy) ? policy : undefined;
}

function configuredLevel(): LogLevel | undefined {
  return [nativePolicy()?.level, globalThis.__WEB_DATA_CLIENT_LOG_LEVEL__].find(isLogLevel);
}

const isLogAll = () => parseLogFlag(logUrlParameter('wdcLogAll'));

/** The gateway client takes the bare parameter as "on" too, but fewer words. */
const isGatewayLogAll = () => ['', '1', 'true'].includes(logUrlParameter('wdcLogAll') ?? 'off');

/** How talkative the loggers of this scope are. */
export function effectiveLogLevel(scope: string): LogLevel {
  const level = configuredLevel();
  if (level) return level;
  return (scope.startsWith('WSClient.') ? isGatewayLogAll() : isLogAll()) ? 'debug' : 'info';
}

export const isNativePolicyDiagnostic = () => parseLogFlag(nativePolicy()?.diagnostic);

export function isDiagnostic(): boolean {
  return (
    parseLogFlag(globalThis.__WEB_DATA_CLIENT_LOG_DIAGNOSTIC__) ||
    isNativePolicyDiagnostic() ||
    parseLogFlag(logUrlParameter('wdcLogDiagnostic')) ||
    isLogAll()
  );
}

/** Detailed records of what the gateway sends; for the market-data worker. */
export const isServerDetailEnabled = () => isDetailEnabled(SERVER_DETAIL);

/** Detailed records of formatting; for the quote-format worker. */
export const isFormatDetailEnabled = () => isDetailEnabled(FORMAT_DETAIL);

function isDetailEnabled(detail: number): boolean {
  return isDetailAllowed() && (detailMode() & detail) !== 0;
}

function isDetailAllowed(): boolean {
  const level = configuredLevel();
  if (!level) return isLogAll();
  const diagnostic = isLogLevel(nativePolicy()?.level) ? isNativePolicyDiagnostic() : isDiagnostic();
  return diagnostic && (level === 'debug' || level === 'trace');
}

function detailMode(): number {
  const policy = nativePolicy();
  if (policy) return parseDetailMode(policy.detailData);
  const mode = parseDetailMode(globalThis.__WEB_DATA_CLIENT_LOG_DETAIL_DATA__);
  return mode === 0 && isLogAll() ? parseDetailMode(logUrlParameter('wdcLogDetailData')) : mode;
}

/** Milliseconds from which on a query is logged as a warning. */
export const slowQueryThresholdMs = () =>
  slowThreshold(globalThis.__WEB_DATA_CLIENT_LOG_SLOW_QUERY_MS__, 'wdcLogSlowQueryMs', 3000);

/** The same for formatting. */
export const slowFormatThresholdMs = () =>
  slowThreshold(globalThis.__WEB_DATA_CLIENT_LOG_SLOW_FORMAT_MS__, 'wdcLogSlowFormatMs', 100);

function slowThreshold(setting: unknown, parameter: string, fallback: number): number {
  return clampSlowMs(setting, clampSlowMs(logUrlParameter(parameter), fallback));
}

export function clampSlowMs<Fallback>(value: unknown, fallback: Fallback): number | Fallback {
  return clampLogInt(value, fallback, 1, 600_000);
}

/** Shows in the records which policy reached this worker. */
export function policyProof(library: 'drumo' | 'hqformat', runtime: 'sharedworker' | 'worker') {
  const policy = nativePolicy();
  return {
    type: 'WDC_NATIVE_DIAGNOSTIC_POLICY_PROOF',
    category: 'diagnostic.native-policy-proof',
    library,
    runtime,
    source: typeof policy?.source === 'string' ? policy.source : 'native',
    level: isLogLevel(policy?.level) ? policy.level : undefined,
    diagnostic: isNativePolicyDiagnostic(),
    detailData: parseDetailMode(policy?.detailData),
  };
}
