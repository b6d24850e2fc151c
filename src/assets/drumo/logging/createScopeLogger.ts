import { errorText } from '../errorText';
import { ConsoleTransport } from './ConsoleTransport';
import type { LogLevel, LogTransport } from './LogRecord';
import { LogStorageTransport } from './LogStorageTransport';
import { LogUploadTransport } from './LogUploadTransport';
import { createLogger, type Logger } from './createLogger';
import { effectiveLogLevel } from './logPolicy';
import { logRuntime } from './logRuntime';
import { SharedLogRelay } from './sharedLogRelays';
import { WorkerLogRelay } from './WorkerLogRelay';

const KeepingTransport = globalThis.IS_LATER_BUILD ? LogStorageTransport : LogUploadTransport;

/** By the first word of the scope. The last one is the one that may fail. */
const TRANSPORTS = {
  Drumo: [ConsoleTransport, SharedLogRelay, new KeepingTransport('drumo')],
  WSClient: [ConsoleTransport, new KeepingTransport('wsclient')],
  HQFormat: [ConsoleTransport, WorkerLogRelay, new KeepingTransport('hqformat')],
} satisfies Record<string, LogTransport[]>;

export type LogScope = `${keyof typeof TRANSPORTS}.${string}`;

/** A component's logger. It follows the level that the pages set, and starts afresh when that changes. */
export function createScopeLogger(scope: LogScope): Logger {
  const [library] = scope.split('.') as [keyof typeof TRANSPORTS];
  let current: { level: LogLevel; logger: Logger } | undefined;

  const logger = () => {
    const level = effectiveLogLevel(scope);
    if (current?.level !== level) {
      const onFailure = globalThis.IS_LATER_BUILD
        ? (error: unknown) => reportFailure(library, error)
        : undefined;
      current = { level, logger: createLogger(scope, level, TRANSPORTS[library], onFailure) };
    }
    return current.logger;
  };

  return {
    error: (message, data) => logger().error(message, data),
    warn: (message, data) => logger().warn(message, data),
    info: (message, data) => logger().info(message, data),
    debug: (message, data) => logger().debug(message, data),
    trace: (message, data) => logger().trace(message, data),
    getRecords: () => logger().getRecords(),
  };
}

let failures: Logger | undefined;

/** Word of a record that wasn't kept goes to the console and the pages alone: where the record failed, it would, too. */
function reportFailure(library: keyof typeof TRANSPORTS, error: unknown): void {
  const isFormat = library === 'HQFormat';
  const marketScope = logRuntime() === 'sharedworker' ? 'Drumo.SharedWorker' : 'Drumo.WebWorker';
  failures ??= createLogger(
    isFormat ? 'HQFormat.Worker' : marketScope,
    'error',
    TRANSPORTS[isFormat ? 'HQFormat' : 'Drumo'].slice(0, -1),
  );
  failures.error('unhandled promise rejection', { errorMessage: errorText(error) });
}
